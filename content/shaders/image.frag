// Effects on a whole picture that a camera has drawn.
in vec2 uv;
out vec4 result;

uniform sampler2D _MainTex;
uniform vec2 texel; // the size of one of its pixels
#ifdef GRAYSCALE
uniform float _Strength; // = 1
#endif
#ifdef SATURATION
uniform float _Saturation; // = 1
uniform float _Contrast; // = 1
#endif
#ifdef BLUR
uniform float _Factor; // = 1
uniform float _Intensity; // = 1
#endif
#ifdef BLOOM
uniform float _Spread; // = 1
uniform vec4 _ThresholdParams; // = 1 0 0 0
uniform float _BloomIntensity; // = 1
uniform sampler2D _BloomTex;
#endif
#ifdef DEPTH_OF_FIELD
uniform float _Intensity; // = 1
uniform float _TargetLength;
uniform float _NearMinLength;
uniform float _NearRangeLength; // = 1
uniform float _FarMinLength;
uniform float _FarRangeLength; // = 1
uniform float _DepthLimit;
uniform sampler2D _MipmapTex0;
uniform sampler2D _MipmapTex1;
uniform sampler2D _MipmapTex2;
uniform sampler2D sceneDepth;
uniform vec2 lens; // the nearest and the farthest distance that the camera sees
#endif
#ifdef FADE
uniform sampler2D _BlurTex;
uniform float _Alpha;
#endif

void main() {
    vec4 c = texture(_MainTex, uv);
#ifdef GRAYSCALE
    c.rgb = mix(c.rgb, vec3(dot(c.rgb, vec3(0.299, 0.587, 0.114))), _Strength);
#endif
#ifdef SATURATION
    c.rgb = mix(vec3(dot(c.rgb, vec3(0.299, 0.587, 0.114))), c.rgb, _Saturation);
    c.rgb = clamp((c.rgb - 0.5) * _Contrast + 0.5, 0.0, 1.0);
#endif
#ifdef BLUR
    // One direction each pass, nine weights of a bell.
    vec2 step = (PASS == 0 ? vec2(texel.x, 0.0) : vec2(0.0, texel.y)) * _Factor * _Intensity * 1.5;
    c *= 0.227;
    c += (texture(_MainTex, uv + step) + texture(_MainTex, uv - step)) * 0.1945;
    c += (texture(_MainTex, uv + step * 2.0) + texture(_MainTex, uv - step * 2.0)) * 0.1216;
    c += (texture(_MainTex, uv + step * 3.0) + texture(_MainTex, uv - step * 3.0)) * 0.0541;
    c += (texture(_MainTex, uv + step * 4.0) + texture(_MainTex, uv - step * 4.0)) * 0.0163;
#endif
#ifdef BLOOM
    vec2 spread = texel * _Spread;
    vec4 around = (texture(_MainTex, uv + spread) + texture(_MainTex, uv - spread) +
                   texture(_MainTex, uv + vec2(spread.x, -spread.y)) + texture(_MainTex, uv + vec2(-spread.x, spread.y))) * 0.25;
    if (PASS == 0) c = vec4(max(around.rgb * _ThresholdParams.x + _ThresholdParams.y, 0.0), 1.0);
    else if (PASS == 3) c.rgb += texture(_BloomTex, uv).rgb * _BloomIntensity;
    else c = around;
#endif
#ifdef DEPTH_OF_FIELD
    float seen = texture(sceneDepth, uv).r * 2.0 - 1.0;
    float distance = 2.0 * lens.x * lens.y / (lens.y + lens.x - seen * (lens.y - lens.x));
    if (_DepthLimit > 0.0) distance = min(distance, _DepthLimit);
    float off = distance - _TargetLength;
    float blurred = (off < 0.0 ? clamp((-off - _NearMinLength) / _NearRangeLength, 0.0, 1.0)
                               : clamp((off - _FarMinLength) / _FarRangeLength, 0.0, 1.0)) * _Intensity;
    vec4 soft = blurred < 0.5 ? mix(texture(_MipmapTex0, uv), texture(_MipmapTex1, uv), blurred * 2.0)
                              : mix(texture(_MipmapTex1, uv), texture(_MipmapTex2, uv), blurred * 2.0 - 1.0);
    c = mix(c, soft, min(blurred * 4.0, 1.0));
#endif
#ifdef FADE
    c = mix(c, texture(_BlurTex, uv), _Alpha);
#endif
    result = c;
}
