// Copies a texture as it is.
@include Blit

@fragment
uniform sampler2D _MainTex;
in vec2 texCoord;

void main() { fragColor = texture(_MainTex, texCoord); }
