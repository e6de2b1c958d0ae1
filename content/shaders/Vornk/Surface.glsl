// Everything solid in the world: flat triangles in the colours of their vertices. Where a vertex is transparent it
// glows instead, as far as _EmitValue says.
@keywords FOG
@tag CustomShadow Opaque
@default _Color 1 1 1 1
@default _EmitValue 0

@vertex
out vec3 world;
out vec4 tint;

void main() {
    world = ToWorld(position);
    tint = color;
    gl_Position = ToScreen(world);
}

@fragment
@include Light
uniform vec4 _Color;
uniform float _EmitValue;
in vec3 world;
in vec4 tint;

void main() {
    vec3 surface = tint.rgb * _Color.rgb;
    float glow = 1.0 - tint.a;
    vec3 light = LightOn(world, FlatNormal(world)) * (1.0 - glow * min(_EmitValue, 1.0)) + glow * _EmitValue;
    pixel = vec4(Fogged(surface * light), 1.0);
}
