// Fragment stage: the face normal, towards the camera. Vertices are shared, so it comes from screen-space derivatives.
uniform vec3 _CameraPosition;

vec3 FlatNormal(vec3 world) {
    vec3 normal = normalize(cross(dFdy(world), dFdx(world)));
    return dot(normal, _CameraPosition - world) < 0.0 ? -normal : normal;
}
