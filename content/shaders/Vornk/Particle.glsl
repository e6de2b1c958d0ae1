// Soft round billboards. _Lit 1 tints them with the scene light (smoke); at 0 they are emissive (sparks).
@queue transparent
@blend alpha
@cull none
@depth test
@default _Color 1 1 1 1
@default _Lit 0

@vertex
out vec2 texCoord;
out vec4 tint;

void main() {
    texCoord = uv * 2.0 - 1.0;
    tint = color;
    gl_Position = ToClip(ToWorld(position));
}

@fragment
@include Fog
uniform vec3 _AmbientColor, _SunColor;
uniform vec4 _Color;
uniform float _Lit;
in vec2 texCoord;
in vec4 tint;

void main() {
    vec4 tinted = tint * _Color;
    tinted.rgb *= mix(vec3(1.0), _AmbientColor + _SunColor * 0.5, _Lit);
    float opacity = tinted.a * (1.0 - smoothstep(0.4, 1.0, length(texCoord)));
    fragColor = vec4(ApplyFog(tinted.rgb) * opacity, opacity);
}
