// Shadow map post-process. Passes 0 and 1: separable blur (each bilinear tap averages two texels). Pass 2: fade
// towards the edges of the map.
@default _MobileShadowBlur 1

@pass
@include Blit
@fragment
uniform sampler2D _MainTex;
uniform float _MobileShadowBlur;
in vec2 texCoord;

void main() {
    vec2 step = vec2(_MobileShadowBlur / float(textureSize(_MainTex, 0).x), 0.0);
    fragColor = (texture(_MainTex, texCoord - step) + texture(_MainTex, texCoord + step)) * 0.5;
}

@pass
@include Blit
@fragment
uniform sampler2D _MainTex;
uniform float _MobileShadowBlur;
in vec2 texCoord;

void main() {
    vec2 step = vec2(0.0, _MobileShadowBlur / float(textureSize(_MainTex, 0).y));
    fragColor = (texture(_MainTex, texCoord - step) + texture(_MainTex, texCoord + step)) * 0.5;
}

@pass
@include Blit
@fragment
uniform sampler2D _MainTex;
uniform sampler2D _FadeTex;
in vec2 texCoord;

void main() { fragColor = texture(_MainTex, texCoord) * texture(_FadeTex, texCoord).r; }
