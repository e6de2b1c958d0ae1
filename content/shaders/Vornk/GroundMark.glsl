// A disc or ring on the ground, drawn in texture space: target markers and the warnings of area attacks.
// _Rim is the rim's width as a fraction of the radius, _Fill the opacity inside it, _Gaps the number of gaps in it.
@queue transparent
@blend alpha
@cull none
@depth test
@default _TintColor 1 1 1 1
@default _Rim 0.1
@default _Fill 0
@default _Gaps 0

@vertex
uniform vec3 _CameraPosition;
out vec2 point;

void main() {
    point = uv * 2.0 - 1.0;
    // Pulled along the view ray, so that the surface of a pool does not cover it.
    vec3 world = ToWorld(position);
    gl_Position = ToClip(world + normalize(_CameraPosition - world) * 0.1);
}

@fragment
uniform vec4 _TintColor;
uniform float _Rim;
uniform float _Fill;
uniform float _Gaps;
in vec2 point;

void main() {
    float radius = length(point);
    float edge = fwidth(radius);
    float rim = smoothstep(1.0 - _Rim - edge, 1.0 - _Rim, radius);
    if (_Gaps > 0.0) rim *= smoothstep(0.28, 0.34, abs(sin(atan(point.x, point.y) * _Gaps * 0.5)));
    float opacity = _TintColor.a * max(rim, _Fill * (0.5 + 0.5 * radius)) * (1.0 - smoothstep(1.0 - edge, 1.0, radius));
    fragColor = vec4(_TintColor.rgb * opacity, opacity);
}
