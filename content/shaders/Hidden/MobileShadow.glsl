// Finishes the shadow texture: two blurs, one for each direction (each look
// at a bilinear texture mixes two pixels), then a fade towards its edges, since shadows end with
// the ground that it covers.
@default _MobileShadowBlur 1

@pass
@include Copy
@fragment
uniform sampler2D _MainTex;
uniform float _MobileShadowBlur;
in vec2 place;

void main() {
    vec2 step = vec2(_MobileShadowBlur / float(textureSize(_MainTex, 0).x), 0.0);
    pixel = (texture(_MainTex, place - step) + texture(_MainTex, place + step)) * 0.5;
}

@pass
@include Copy
@fragment
uniform sampler2D _MainTex;
uniform float _MobileShadowBlur;
in vec2 place;

void main() {
    vec2 step = vec2(0.0, _MobileShadowBlur / float(textureSize(_MainTex, 0).y));
    pixel = (texture(_MainTex, place - step) + texture(_MainTex, place + step)) * 0.5;
}

@pass
@include Copy
@fragment
uniform sampler2D _MainTex;
uniform sampler2D _FadeTex;
in vec2 place;

void main() { pixel = texture(_MainTex, place) * texture(_FadeTex, place).r; }
