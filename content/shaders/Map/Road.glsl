// A dashed road with a dark edge, drawn over hills and woods. u is the distance along the line.
@queue transparent
@blend alpha
@cull none
@depth none

@vertex
out vec2 texCoord;
out vec4 tint;

void main() {
    texCoord = uv;
    tint = color;
    gl_Position = ToClip(ToWorld(position));
}

@fragment
in vec2 texCoord;
in vec4 tint;

void main() {
    // The distance from the dash's centre line, in half widths.
    float along = max(abs(fract(texCoord.x * 1.1) - 0.5) - 0.2, 0.0) * 4.5;
    float away = length(vec2(along, texCoord.y * 2.0 - 1.0));
    float opacity = tint.a * (1.0 - smoothstep(0.75, 1.0, away));
    fragColor = vec4(mix(tint.rgb, vec3(0.08, 0.1, 0.11), smoothstep(0.55, 0.75, away)) * opacity, opacity);
}
