// Roofs. The courses of straw follow the world height, so they run round a roof of any shape; bundles vary along them.
@tag CustomShadow Opaque

// Point lights cast no shadows, and most of them burn under the roof.
#define POINT_LIGHT_SCALE 0.25
@include AlbedoVertex

@fragment
@include Light
in vec3 world;
in vec3 albedo;

void main() {
    vec3 normal = FlatNormal(world);
    bool facesX = abs(normal.x) > abs(normal.z) + 0.01;
    float bundle = floor((facesX ? world.z : world.x) * 4.0);
    // The flat top of a wide roof has no height to follow.
    float course = normal.y > 0.99 ? world.z * 1.6 : world.y * 2.8;
    course += fract(bundle * 0.37) * 0.18;
    float variation = fract(sin(bundle * 12.9 + floor(course) * 78.2) * 437.5);
    float shade = 1.04 - 0.26 * fract(course) * fract(course) + 0.12 * (variation - 0.5);
    fragColor = vec4(ApplyFog(albedo * shade * Lighting(world, normal)), 1.0);
}
