// Unlit, alpha-blended vertex colours: lines, trails and markers.
@queue transparent
@blend alpha
@cull none
@depth test
@default _Color 1 1 1 1

@vertex
out vec4 tint;

void main() {
    tint = color;
    gl_Position = ToClip(ToWorld(position));
}

@fragment
uniform vec4 _Color;
in vec4 tint;

void main() {
    vec4 tinted = tint * _Color;
    fragColor = vec4(tinted.rgb * tinted.a, tinted.a);
}
