// A globe or an open cylinder, on a flat quad that covers it: where the line of sight meets its wall, the texture around
// it shows. So it turns without a vertex being moved.
in vec3 world;
out vec4 result;

uniform sampler2D _MainTex;
uniform mat4 _ToGlobe; // from the world's space to the body's own
uniform float _Radius;
uniform float _Height; // of a cylinder, from its middle

const vec3 light = normalize(vec3(-0.55, 0.6, -0.6));

// `side`: 1 from outside, -1 from inside.
vec4 wall(vec3 place, float side) {
#ifdef CYLINDER
    vec3 away = vec3(place.x, 0.0, place.z);
    float up = place.y / _Height * 0.5 + 0.5, inside = clamp((_Height - abs(place.y)) / fwidth(place.y) + 0.5, 0.0, 1.0);
#else
    vec3 away = place;
    float up = asin(clamp(place.y / _Radius, -1.0, 1.0)) / 3.14159265 + 0.5, inside = 1.0;
#endif
    // Around it the texture's ends meet: there its own steps would be as wide as the whole texture.
    vec2 at = vec2(atan(away.z, away.x) / 6.2831853 + 0.5, up), turned = vec2(fract(at.x + 0.5), up);
    bool isSeam = fwidth(at.x) > fwidth(turned.x);
    vec2 right = isSeam ? dFdx(turned) : dFdx(at), above = isSeam ? dFdy(turned) : dFdy(at);
    vec3 normal = normalize(away * mat3(_ToGlobe)) * side;
    float edge = smoothstep(0.0, 0.12, -normal.z); // soft where it turns away
    float lit = min(0.3 + 0.85 * max(dot(normal, light), 0.0), 1.0) * (side < 0.0 ? 0.4 : 1.0);
    return textureGrad(_MainTex, at, right, above) * vec4(lit, lit, min(lit * 1.15, 1.0), 1.0) * edge * inside;
}

void main() {
    vec3 from = (_ToGlobe * vec4(world, 1.0)).xyz, sight = _ToGlobe[2].xyz;
#ifdef CYLINDER
    vec2 a = sight.xz, b = from.xz;
#else
    vec3 a = sight, b = from;
#endif
    float steep = max(dot(a, a), 1e-12), middle = -dot(a, b) / steep;
    float reach = middle * middle - (dot(b, b) - _Radius * _Radius) / steep, way = sqrt(max(reach, 0.0));
    vec4 c = wall(from + sight * (middle - way), 1.0);
#ifdef CYLINDER
    c += wall(from + sight * (middle + way), -1.0) * (1.0 - c.a);
#endif
    result = reach > 0.0 ? c : vec4(0.0);
}
