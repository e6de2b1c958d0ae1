// Copies a texture as it is.
@include Copy

@fragment
uniform sampler2D _MainTex;
in vec2 place;

void main() { pixel = texture(_MainTex, place); }
