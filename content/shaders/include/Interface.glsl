@vertex
out vec2 place;
out vec4 tint;

void main() {
    place = uv;
    tint = vec4(color.rgb * color.a, color.a);
    gl_Position = ToScreen(position);
}

@fragment
uniform sampler2D _MainTex;
in vec2 place;
in vec4 tint;

#ifdef FLAT  // the fill of panels, most of a screen
void main() { pixel = tint; }
#else
void main() { pixel = texture(_MainTex, place) * tint; }
#endif
