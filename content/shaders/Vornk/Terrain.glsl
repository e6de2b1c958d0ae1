// The ground of a location. Vertex colours: r = ridged noise, g = billow noise, b = Perlin noise (0 to 8).
//   _Layer0    open ground
//   _Layer1    where r is high: under what has "set_zone_a", mostly trees
//   _Layer2    where g is high: around the other objects
//   _LayerWet  with REFLECTION, pools where b is low: the sky that they mirror; at Ultra they mirror the scene too
//   _LayerMix  grey detail that frays the edges between the layers
// A texture fetch costs a software rasteriser as much as the lighting, so below HIGH the layers are reduced to their
// average colours per vertex, and only _LayerMix is sampled per pixel.
// BORDER is for the chunks beyond the playable area; a software rasteriser would run both sides of a branch.
@keywords HIGH REFLECTION BAKED BORDER
uniform sampler2D _Layer0, _Layer1, _Layer2;
@include Border

@vertex
@include LightVertex
uniform vec3 _ToSun;
out vec3 world;
out vec2 chunkUv;
out vec4 field;
flat out float sunShade;
out float saturation;
#ifndef HIGH
flat out vec3 average0, average1, average2;
#endif

// Two pseudo-random numbers from -1 to 1 for a vertex; neighbouring chunks agree on the vertices that they share.
vec2 Scatter(vec2 point) {
    vec2 cell = floor(point * 4.0 + 0.37);
    return fract(sin(vec2(dot(cell, vec2(1.27, 3.11)), dot(cell, vec2(2.69, 1.83)))) * 437.5) * 2.0 - 1.0;
}

// The ground is flat, but shaded as if it rolled: the gradient of a few crossing waves.
vec2 Slope(vec2 point) {
    const vec2 a = vec2(0.41, 0.17), b = vec2(-0.23, 0.52), c = vec2(0.71, -0.63);
    float swell = sin(dot(point, vec2(0.11, -0.19)));
    return a * cos(dot(point, a) + swell * 2.0) * 0.42 + b * cos(dot(point, b) - swell) * 0.3 + c * cos(dot(point, c) + swell * 3.0) * 0.1;
}

void main() {
    world = ToWorld(position);
    vec2 random = Scatter(world.xz);
    // Irregular facets. The chunk's rim stays straight, since the playable area ends there.
    vec2 shift = random * 0.3 * step(abs(uv - 0.5), vec2(0.49));
    world.xz += shift;
    chunkUv = uv + shift / 16.0;
    vec2 slope = Slope(world.xz) + random.yx * 0.05;
    sunShade = max(dot(normalize(vec3(slope.x, 1.0, slope.y)), _ToSun), 0.0);
    field = color;
#ifndef HIGH
    average0 = textureLod(_Layer0, uv, 16.0).rgb;
    average1 = textureLod(_Layer1, uv, 16.0).rgb;
    average2 = textureLod(_Layer2, uv, 16.0).rgb;
#endif
#ifdef REFLECTION
    // Pools are a hand deep: their surface covers the feet of whoever wades.
    world.y += 0.09 * (1.0 - smoothstep(3.0, 3.5, field.b));
#endif
    LightVertex(world);
    saturation = Saturation();
    gl_Position = ToClip(world);
}

@fragment
@include Light
@include Reflection
uniform sampler2D _LayerMix, _LayerWet;
uniform vec4 _Layer0_ST, _Layer1_ST, _Layer2_ST, _LayerMix_ST, _LayerWet_ST;
uniform vec4 _TimeFrequency;  // y = time
in vec3 world;
in vec2 chunkUv;
in vec4 field;
flat in float sunShade;
in float saturation;
#ifndef HIGH
flat in vec3 average0, average1, average2;
#endif

// The camera's distance hardly changes, so the top mip level serves everywhere.
vec3 Layer(sampler2D layer, vec4 tiling) { return textureLod(layer, chunkUv * tiling.xy, 0.0).rgb; }

#ifdef REFLECTION
// The clouds lie on a plane high above, so they slide over the water as the camera moves.
vec3 Pool() {
    vec3 ray = world - _CameraPosition;
    float time = _TimeFrequency.y;
    vec2 ripple = sin(world.zx * 3.1 + world.xz * 1.3 + time * vec2(1.3, 1.7));
    vec2 skyUv = (world.xz + ray.xz * (12.0 / -ray.y) + ripple * 0.05 + time * 0.15) * _LayerWet_ST.xy / 36.0;
    return Reflection(ambientLight * textureLod(_LayerWet, skyUv, 0.0).rgb * 1.7, ripple * 0.0012);
}
#endif

#ifdef BORDER
vec3 Tint(vec3 color) { return TintBorder(color, 1.0); }
#else
vec3 Tint(vec3 color) { return color; }
#endif

// A line along the edge of the playable area, and a row of chevrons beyond it that point the way out.
float ExitMarks(vec2 outside) {
    float depth = max(outside.x, outside.y);
    float along = abs(fract((outside.x > outside.y ? world.z : world.x) * 0.25) - 0.5) * 4.0;
    float line = 0.07 - abs(depth - 0.07);
    float chevron = min(0.13 - abs(depth - 1.7 + along * 0.8), 0.6 - along);
    return clamp(max(line, chevron) * 40.0, 0.0, 1.0);
}

void main() {
    float detail = Layer(_LayerMix, _LayerMix_ST).r - 0.5;
    float weight1 = smoothstep(0.68, 0.82, field.r + detail * 0.45);
    float bare = field.g + detail * 0.15;
    float weight2 = smoothstep(0.29, 0.315, bare);
#ifdef HIGH
    vec3 albedo = mix(mix(Layer(_Layer0, _Layer0_ST), Layer(_Layer1, _Layer1_ST), weight1), Layer(_Layer2, _Layer2_ST), weight2);
#else
    vec3 albedo = mix(mix(average0, average1, weight1), average2, weight2) * (1.0 + detail * 0.25);
#endif
    // The turf's edge shades the bare ground next to it, which sinks that a little.
    albedo *= 0.88 + field.b * 0.03 - 0.2 * weight2 * clamp((0.38 - bare) * 14.0, 0.0, 1.0);

#ifdef REFLECTION
    // The bottom shows everywhere, with clumps of moss; it darkens towards the middle.
    float waterDepth = 3.4 - field.b + detail * 0.7;
    float water = smoothstep(0.0, 0.06, waterDepth);
    float murk = clamp(waterDepth * 0.6, 0.0, 1.0);
    albedo *= 1.0 - 0.25 * smoothstep(-0.4, 0.0, waterDepth);
    albedo = mix(albedo, vec3(0.40, 0.47, 0.22), water * (0.2 + 0.45 * smoothstep(0.02, 0.05, detail)));
    albedo *= 1.0 - 0.3 * murk;
#endif

    albedo = Tint(albedo);
    vec3 lit = Saturate(albedo, saturation) * Lighting(sunShade, 1.0);
#ifdef REFLECTION
    // The rim catches the sky, which draws the waterline.
    float mirrored = water * (0.6 + 0.15 * murk - 0.24 * smoothstep(0.06, 0.12, waterDepth));
    lit = mix(lit, Tint(Pool()), mirrored);
#endif
    lit = ApplyFog(lit);
#ifdef BORDER
    vec2 outside = BorderDistance(world);
    lit = mix(lit, vec3(0.91, 0.89, 0.80), ExitMarks(outside) * 0.6);  // unlit: plain to see at night too
    lit = mix(lit, Background, BorderFade(outside));
#endif
    fragColor = vec4(lit, 1.0);
}
