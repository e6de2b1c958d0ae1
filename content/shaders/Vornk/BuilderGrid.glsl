// The cell overlay of build mode: lines along the edges of each texture tile.
@queue transparent
@blend alpha
@depth test
@default _Color 1 1 1 1

@vertex
uniform vec4 _MainTex_ST;
out vec2 cell;

void main() {
    cell = uv * _MainTex_ST.xy;
    gl_Position = ToClip(ToWorld(position));
}

@fragment
uniform vec4 _Color;
in vec2 cell;

void main() {
    vec2 fromCentre = abs(fract(cell) - 0.5);
    float line = smoothstep(0.475, 0.495, max(fromCentre.x, fromCentre.y)) * _Color.a;
    fragColor = vec4(_Color.rgb * line, line);
}
