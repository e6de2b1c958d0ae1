// The censor quad of CommandBufferPixelate: shows the downsampled screen. Without a capture (Low quality) it draws
// a checker of _Color.
@default _Color 0.72 0.56 0.45 1

@include TexturedQuad

@fragment
uniform sampler2D _PixelateTexture;
uniform vec2 _ScreenSize;
uniform vec4 _Color;
in vec2 texCoord;

void main() {
    vec2 cell = floor(texCoord * vec2(5.0, 3.0));
    vec3 checker = _Color.rgb * (0.7 + 0.1 * mod(cell.x * 2.0 + cell.y, 3.0));
    bool captured = textureSize(_PixelateTexture, 0).y > 1;
    fragColor = vec4(captured ? texture(_PixelateTexture, gl_FragCoord.xy / _ScreenSize).rgb : checker, 1.0);
}
