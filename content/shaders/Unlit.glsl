// Unlit texture, tinted by _Color and the vertex colours.
@default _Color 1 1 1 1

@vertex
uniform vec4 _MainTex_ST;
out vec2 texCoord;
out vec4 tint;

void main() {
    texCoord = uv * _MainTex_ST.xy + _MainTex_ST.zw;
    tint = color;
    gl_Position = ToClip(ToWorld(position));
}

@fragment
uniform sampler2D _MainTex;
uniform vec4 _Color;
in vec2 texCoord;
in vec4 tint;

void main() {
    vec4 tinted = tint * _Color;
    fragColor = texture(_MainTex, texCoord) * vec4(tinted.rgb * tinted.a, tinted.a);
}
