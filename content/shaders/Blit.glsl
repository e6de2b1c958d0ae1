// Copies _MainTex to the render target.
@include Blit

@fragment
uniform sampler2D _MainTex;
in vec2 texCoord;

void main() { fragColor = texture(_MainTex, texCoord); }
