// Paints one body part into its rectangle of a character's atlas. _SkinColor tints what the mask marks red.
@default _SkinColor 1 1 1 1
@default _Masked 0

@include TexturedQuad

@fragment
uniform sampler2D _BodyPart;
uniform sampler2D _BodyPartMask;
uniform vec4 _SkinColor;
uniform float _Masked;
in vec2 texCoord;

void main() {
    vec4 part = texture(_BodyPart, texCoord);
    float skin = _Masked * texture(_BodyPartMask, texCoord).r;
    fragColor = vec4((part.rgb + 1.0 - part.a) * mix(vec3(1.0), _SkinColor.rgb, skin), 1.0);
}
