// Everything solid in the world: flat triangles in the colours of their vertices. Where a vertex is transparent it
// glows instead, as far as _EmitValue says. TEXTURED lays the texture over the colours; BAKED adds the light that the
// mesh itself carries.
@keywords FOG TEXTURED BAKED
@tag CustomShadow Opaque
@default _Color 1 1 1 1
@default _EmitValue 0

@vertex
uniform vec4 _MainTex_ST;
out vec3 world;
out vec4 tint;
#ifdef TEXTURED
out vec2 texCoord;
#endif
#ifdef BAKED
out vec3 baked;
#endif

void main() {
    world = ToWorld(position);
    tint = color;
#ifdef TEXTURED
    texCoord = uv * _MainTex_ST.xy + _MainTex_ST.zw;
#endif
#ifdef BAKED
    baked = light.rgb;
#endif
    gl_Position = ToClip(world);
}

@fragment
@include Light
uniform vec4 _Color;
uniform float _EmitValue;
uniform sampler2D _MainTex;
in vec3 world;
in vec4 tint;
#ifdef TEXTURED
in vec2 texCoord;
#endif
#ifdef BAKED
in vec3 baked;
#endif

void main() {
    vec3 surface = tint.rgb * _Color.rgb;
#ifdef TEXTURED
    surface *= texture(_MainTex, texCoord).rgb;
#endif
    vec3 light = Lighting(world, FlatNormal(world));
#ifdef BAKED
    light += baked;
#endif
    float glow = 1.0 - tint.a;
    light = light * (1.0 - glow * min(_EmitValue, 1.0)) + glow * _EmitValue;
    fragColor = vec4(ApplyFog(surface * light), 1.0);
}
