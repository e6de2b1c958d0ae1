// A picture in a colour, without light. Colours of the vertices count too.
@default _Color 1 1 1 1

@vertex
uniform vec4 _MainTex_ST;
out vec2 place;
out vec4 tint;

void main() {
    place = uv * _MainTex_ST.xy + _MainTex_ST.zw;
    tint = color;
    gl_Position = ToScreen(ToWorld(position));
}

@fragment
uniform sampler2D _MainTex;
uniform vec4 _Color;
in vec2 place;
in vec4 tint;

void main() {
    vec4 whole = tint * _Color;
    pixel = texture(_MainTex, place) * vec4(whole.rgb * whole.a, whole.a);
}
