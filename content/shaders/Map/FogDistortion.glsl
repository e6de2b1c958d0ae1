// Makes the final mask of include/MapFog.glsl from that of Map/FogMask: moving clouds warp the edge of the fog, and on
// HIGH they cast shadows. The quad covers the map, so the pattern stays in place when the camera pans.
@keywords HIGH
@cull none
@depth none

@vertex
out vec3 world;

void main() {
    world = ToWorld(position);
    gl_Position = ToClip(world);
}

@fragment
uniform mat4 _GlobalMapFogMatrix;
uniform sampler2D _GlobalMapMaskUndistort;
uniform sampler2D _CloudShadowTex;
uniform vec4 _CloudShadowTex_ST;  // scale, then speed
uniform vec4 _TimeFrequency;      // y: seconds
in vec3 world;

void main() {
    vec2 drifted = (world.xz - _CloudShadowTex_ST.zw * _TimeFrequency.y) * _CloudShadowTex_ST.xy;
    float cloud = texture(_CloudShadowTex, drifted).r;
    float billow = texture(_CloudShadowTex, drifted * 2.7 + 0.4).r;
    vec3 warped = world + vec3(cloud - 0.4, 0.0, billow - 0.4) * 2.5;
    vec2 mask = textureProj(_GlobalMapMaskUndistort, _GlobalMapFogMatrix * vec4(warped, 1.0)).rg;
    float edge = 1.0 - mask.r;
    float fog = clamp(edge * (0.7 + 0.5 * billow) + mask.g * 0.42, 0.0, 0.94);
#ifdef HIGH
    fragColor = vec4(fog, cloud * 0.16, 0.0, 1.0);
#else
    fragColor = vec4(fog, 0.0, 0.0, 1.0);
#endif
}
