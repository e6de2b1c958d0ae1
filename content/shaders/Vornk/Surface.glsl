// The standard lit shader: flat shading with vertex colours. A vertex alpha of 0 is emissive by _EmitValue.
//   TEXTURED   multiplies by _MainTex
//   BAKED      uses the mesh's baked vertex light
//   SWAY       bends it in the wind
//   DISSOLVE   crumbles it away as _Dissolve goes from 0 to 1
//   BORDER     tints and fades it like the ground around the playable area
//   COVER      bends its normals upwards, so that it blends into the ground
//   CHARACTER  adds a fill and a rim light that lift it off the ground, and _FlashColor by _Flash when it is hit
@keywords TEXTURED BAKED SWAY DISSOLVE BORDER COVER CHARACTER
@tag CustomShadow Opaque
@default _Color 1 1 1 1
@default _EmitValue 0
@default _Sway 0.02
@default _FlashColor 1 0.95 0.85 1
@default _Flash 0
@include Border

@vertex
@include LightVertex
@include Wind
uniform vec4 _MainTex_ST;
uniform float _Sway;  // offset per unit of height above the ground
out vec3 world;
out vec4 tint;
#ifdef TEXTURED
out vec2 texCoord;
#endif
#ifdef BORDER
out float fade;
#endif

void main() {
    world = ToWorld(position);
#ifdef SWAY
    world += FoliageSway(world) * (_Sway * max(world.y - 0.3, 0.0));  // world height: meshes may be combined
#endif
    tint = color;
#ifdef BORDER
    tint.rgb = TintBorder(tint.rgb, 0.5);
    fade = BorderFade(BorderDistance(world) - world.y * 0.4);  // tops rise out of the gloom
#endif
#ifdef TEXTURED
    texCoord = uv * _MainTex_ST.xy + _MainTex_ST.zw;
#endif
    LightVertex(world);
#ifndef CHARACTER
    tint.rgb = Saturate(tint.rgb, mix(1.0, Saturation(), tint.a));
#endif
    gl_Position = ToClip(world);
}

@fragment
@include Light
uniform vec4 _Color;
uniform float _EmitValue;
uniform float _Dissolve;
uniform float _SceneEffects;
uniform vec4 _FlashColor;
uniform float _Flash;
uniform sampler2D _MainTex;
in vec3 world;
in vec4 tint;
#ifdef TEXTURED
in vec2 texCoord;
#endif
#ifdef BORDER
in float fade;
#endif

void main() {
#ifdef DISSOLVE
    if (fract(sin(dot(floor(world * 9.0), vec3(12.9, 78.2, 37.7))) * 437.5) < _Dissolve) discard;
#endif
    vec3 albedo = tint.rgb * _Color.rgb;
#ifdef TEXTURED
    albedo *= texture(_MainTex, texCoord).rgb;
#endif
    float glow = 1.0 - tint.a;
    vec3 normal = FlatNormal(world);
#ifdef COVER
    normal = mix(normal, vec3(0.0, 1.0, 0.0), 0.55);
#endif
    vec3 light = Lighting(normal) * (1.0 - glow * min(_EmitValue, 1.0)) + glow * _EmitValue;
    fragColor = vec4(ApplyFog(albedo * light), 1.0);
#ifdef CHARACTER
    float facing = dot(normal, normalize(_CameraPosition - world));
    float rim = (1.0 - facing) * (1.0 - facing) * (0.5 + 0.5 * normal.y);
    fragColor.rgb += (albedo * (0.16 * facing) + (albedo + 0.25) * ambientLight * (0.7 * rim)) * _SceneEffects;
    fragColor.rgb = mix(fragColor.rgb, _FlashColor.rgb, _Flash);
#endif
#ifdef BORDER
    fragColor.rgb = mix(fragColor.rgb, Background, fade);
#endif
}
