// Canvas geometry. Pass 0: screen space. Pass 1: world space, depth-tested.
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
