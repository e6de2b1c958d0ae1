@vertex
out vec2 texCoord;
out vec4 tint;

void main() {
    texCoord = uv;
    tint = vec4(color.rgb * color.a, color.a);
    gl_Position = ToClip(position);
}

@fragment
uniform sampler2D _MainTex;
in vec2 texCoord;
in vec4 tint;

#ifdef FLAT  // the fill of panels, most of a screen
void main() { fragColor = tint; }
#else
void main() { fragColor = texture(_MainTex, texCoord) * tint; }
#endif
