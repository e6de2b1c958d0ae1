// Everything that canvases paint: over the screen, and in the world, where nearer things hide it.
@queue transparent
@keywords FLAT

@pass
@blend alpha
@cull none
@depth none
@include UI

@pass
@blend alpha
@cull none
@depth test
@include UI
