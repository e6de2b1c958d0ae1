// Soft round pieces that face the camera, each in its own colour. With _Lit they take the colour of the light around
// them, as smoke does; without it they shine by themselves.
@keywords FOG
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
@include Light
uniform vec4 _Color;
uniform float _Lit;
in vec2 texCoord;
in vec4 tint;

void main() {
    vec4 tinted = tint * _Color;
    tinted.rgb *= mix(vec3(1.0), _AmbientColor + _SunColor * 0.5, _Lit);
    float opacity = tinted.a * smoothstep(1.0, 0.4, length(texCoord));
    fragColor = vec4(ApplyFog(tinted.rgb) * opacity, opacity);
}
