// Thatch, or with SLATE staggered slates. The courses follow the world height, so they run round a roof of any shape.
@keywords SLATE
@default _Color 1 1 1 1
@tag CustomShadow Opaque

// Point lights cast no shadows, and most of them burn under the roof.
#define POINT_LIGHT_SCALE 0.25
@include AlbedoVertex

@fragment
@include Light
uniform vec4 _Color;
in vec3 world;
in vec3 albedo;

void main() {
    vec3 normal = FlatNormal(world);
    bool facesX = abs(normal.x) > abs(normal.z) + 0.01;
    float along = facesX ? world.z : world.x;
    // The flat top of a wide roof has no height to follow.
    float course = normal.y > 0.99 ? world.z * 1.6 : world.y * 2.8;
#ifdef SLATE
    course *= 0.6 + normal.y;  // slates keep their size on a steep roof
    float column = along * 2.6 + floor(course) * 0.5;
    float shade = 1.1 - 0.34 * fract(course) * fract(course) - 0.18 * step(fract(column), 0.09);
#else
    float column = along * 4.0;
    course += fract(floor(column) * 0.37) * 0.18;
    float shade = 1.04 - 0.26 * fract(course) * fract(course);
#endif
    shade += 0.14 * (fract(sin(floor(column) * 12.9 + floor(course) * 78.2) * 437.5) - 0.5);
    fragColor = vec4(ApplyFog(albedo * _Color.rgb * shade * Lighting(normal)), 1.0);
}
