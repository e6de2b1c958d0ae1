// A flat colour over everything else: the selection frame.
@queue transparent
@blend alpha
@depth none
@default _Color 1 1 1 1

@vertex
void main() { gl_Position = ToClip(ToWorld(position)); }

@fragment
uniform vec4 _Color;

void main() { fragColor = vec4(_Color.rgb * _Color.a, _Color.a); }
