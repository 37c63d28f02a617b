// Everything that shows a picture: widgets, figures, actors, particles. Each kind switches on what it needs.
// Colours come multiplied by their alpha and leave so.
in vec2 uv;
in vec4 tint;
in vec3 world;
out vec4 result;

uniform sampler2D _MainTex;
uniform vec4 _MainTex_ST;
uniform vec4 _Color; // = 1 1 1 1
#ifdef SUB_ALPHA
uniform sampler2D _SubTex;
uniform vec4 _SubTex_ST;
#endif
#ifdef MASK
uniform sampler2D _MaskTex;
#endif
#ifdef FILTER
uniform vec4 _FilterColor; // = 1 1 1 1
uniform float _StencilComp;
#endif
#ifdef DISTORTION
uniform float _CenterX; // = 0.5
uniform float _CenterY; // = 0.5
uniform float _Strength;
uniform float _Range;
uniform float _Coefficient; // = 100
#endif
#ifdef BLUR
uniform float _Sigma;
uniform float _BlurFactor[9];
#endif
#ifdef MOTION_BLUR
uniform float _CenterX; // = 0.5
uniform float _CenterY; // = 0.5
uniform float _Range;
uniform float _Coefficient;
#endif
#ifdef SILHOUETTE
uniform vec4 _FilterColor; // = 0 0 0 1
uniform float _StencilComp;
#endif
#ifdef CROSS_FADE
uniform sampler2D _SubTex;
uniform sampler2D _FaceTex;
uniform sampler2D _FaceAlphaTex;
uniform sampler2D _MainTex2;
uniform sampler2D _SubTex2;
uniform sampler2D _FaceTex2;
uniform sampler2D _FaceAlphaTex2;
uniform vec4 _FaceInfo2;
uniform vec4 _FaceTexOffset2;
uniform vec4 _PositionOffset; // from a place on the first figure to the same on the second
uniform float _FadeFactor;
#endif
#ifdef FACE
uniform vec4 _FaceInfo; // where a figure's exchanged face belongs on its body, and where it comes from
uniform vec4 _FaceTexOffset;
#endif
#ifdef WIPE
uniform sampler2D _WipeTex;
uniform float _WipeX;
uniform float _WipeY;
uniform float _Volume; // = 2
uniform float _Gradation; // = 0.2
uniform vec4 _FilterColor;
uniform float _StencilComp;
#endif
#ifdef ERASURE
uniform float _Volume; // = 2
uniform float _Gradation; // = 0.2
uniform vec4 _FilterColor;
uniform float _StencilComp;
#endif
#ifdef FLASH
uniform sampler2D _WipeTex;
uniform float _WipeX;
uniform float _WipeY;
uniform float _Volume;
uniform float _Gradation; // = 0.2
uniform vec4 _FilterColor; // = 1 1 1 1
uniform float _StencilComp;
#endif
#ifdef BACK_FLASH
uniform float _Volume;
uniform float _Gradation; // = 0.2
#endif
#ifdef CUTOUT
uniform float _IsVertical;
uniform float _IsProportion; // it begins where the texture does: left or bottom
uniform float _DisplayProgress;
uniform float _TransmissionRatioRange;
uniform float _TransmissionCoefficient; // 1 / range; 0 for a hard edge
uniform vec4 _MultiplySyntheticColor; // = 1 1 1 1
#endif
#ifdef ACTOR
uniform vec4 _AddColor;
uniform float _y0; // = 5000
uniform float _ClipSharpnessY;
uniform float _Use_alphawidth;
uniform float _fade; // = 1
uniform float _xscale; // = 1
#endif
#ifdef SMEAR
uniform vec4 _Position; // where it is and was: the figure draws itself on the way between them
uniform vec4 _PrevPosition;
uniform float _IsEnemy;
#endif
#if defined(ACTOR) || defined(SOFT_CLIP) || defined(TEXTURE_CLIP)
uniform mat4 toObject;
#endif
#ifdef LIT
uniform vec4 _Ambient; // = 1 1 1 1
uniform vec4 _FogColor;
uniform vec4 _FogRange; // start, end, its kind or 0 for none, density
#endif
#ifdef CHOCO
uniform sampler2D _ChocoTex;
#endif
#ifdef WATER
uniform sampler2D _CustomGrabTexture; // what the camera had drawn before the water
uniform float _WaterLine; // = 0.445
uniform float _WaterTime;
#endif
#ifdef REEL
uniform float _mapIdVal; // which of the signs that stand upon each other
uniform float _mapCount; // = 8
uniform float _blurOnOff;
#endif
#ifdef PARTICLE
uniform vec4 _TintColor; // = 1 1 1 1
#endif
#ifdef CLINGING
uniform mat4 _invrootMatrix; // into the space of whom it clings to
uniform float _Reach; // = 1.6
#endif
// What an effect's clips may change (VDR_param1anim and its like), each with the keyword of its name.
#ifdef KEYWORD_customColor0
uniform vec4 _customColor0;
#endif
#ifdef KEYWORD_oneValue
uniform float _oneValue; // how far round the picture is seen, from the top with the clock
#endif
#ifdef KEYWORD_twoValue0
uniform float _twoValue0; // only what lies between these distances from its middle is seen; 1 reaches the edge
uniform float _twoValue1;
#endif
#ifdef KEYWORD_threeValue0
uniform float _threeValue0; // the picture drifts by this much
uniform float _threeValue1;
uniform float _threeValue2; // and is gone at 1
#endif
#ifdef KEYWORD_saturation
uniform float _saturation; // as a camera's filters have them
uniform float _contrast;
#endif
#ifdef SOFT_CLIP
uniform vec4 _PanelReplace;
uniform vec4 _ClipSharpness; // = 1000 1000 0 0
uniform mat4 _PanelSpaceMatrix;
#endif
#ifdef TEXTURE_CLIP
uniform sampler2D _ClipTex;
uniform vec4 _ClipRange0;
uniform vec4 _ClipRotateInfo;
uniform mat4 _PanelSpaceMatrix;
#endif

// A sweep through a pattern: 0 before it reaches a shade, 1 behind it, over the width of the gradation.
float swept(float shade, float volume, float gradation) {
    return clamp((volume - shade) / max(gradation, 0.0001), 0.0, 1.0);
}

bool isInside(vec2 place, vec4 box) {
    return all(greaterThan(place, box.xy)) && all(lessThan(place, box.xy + box.zw));
}
#ifdef FACE
// The place on a figure's whole body, for what sweeps over it.
vec2 onBody() {
    return isInside(uv, _FaceTexOffset) ? _FaceInfo.xy + (uv - _FaceTexOffset.xy) / _FaceTexOffset.zw * _FaceInfo.zw : uv;
}
#endif
#ifdef CROSS_FADE
// One figure with its face; its sheet holds other things below the body.
vec4 figure(vec2 place, sampler2D body, sampler2D bodyAlpha, sampler2D face, sampler2D faceAlpha, vec4 hole, vec4 from) {
    if (!isInside(place, vec4(0.0, 0.25, 1.0, 0.75))) return vec4(0.0);
    if (!isInside(place, hole)) return texture(body, place) * texture(bodyAlpha, place).r;
    vec2 inFace = from.xy + (place - hole.xy) / hole.zw * from.zw;
    return texture(face, inFace) * texture(faceAlpha, inFace).r;
}
#endif
#ifdef BLUR
#if defined(KEYWORDSAMPLERANGE_4)
const int sampleRange = 4;
#elif defined(KEYWORDSAMPLERANGE_3)
const int sampleRange = 3;
#elif defined(KEYWORDSAMPLERANGE_2)
const int sampleRange = 2;
#elif defined(KEYWORDSAMPLERANGE_1)
const int sampleRange = 1;
#else
const int sampleRange = 0;
#endif
#endif
#ifdef GAUSSIAN_BLUR
// All places that lie up to so many steps away; those at the same distance share a weight. A step is a part of the
// picture's width, so that a fine screen is blurred as much as a coarse one.
vec4 blurred(vec2 place) {
    vec2 size = vec2(textureSize(_MainTex, 0)), pace = vec2(1.0, size.x / size.y) / 400.0;
    vec4 sum = vec4(0.0);
    for (int y = -sampleRange; y <= sampleRange; ++y) {
        for (int x = abs(y) - sampleRange; x <= sampleRange - abs(y); ++x) {
            int d = x * x + y * y;
            int ring = d < 3 ? d : d == 4 ? 3 : d == 5 ? 4 : d == 9 ? 5 : d == 8 ? 6 : d == 10 ? 7 : 8;
            sum += texture(_MainTex, place + vec2(x, y) * pace) * _BlurFactor[ring];
        }
    }
    return sum * (texture(_MainTex, place).a / max(sum.a, 0.0001)); // the edges of the picture stay whole
}
#endif
#ifdef MOTION_BLUR
// Away from the centre: a step is as many pixels as the coefficient says, and less within the range.
vec4 blurred(vec2 place) {
    vec2 away = place - vec2(_CenterX, _CenterY);
    float far = length(away);
    vec2 pace = far > 0.0 ? away / far * _Coefficient * clamp(far / max(_Range, 0.0001), 0.0, 1.0) : vec2(0.0);
    pace /= vec2(textureSize(_MainTex, 0));
    vec4 sum = vec4(0.0);
    for (int i = -sampleRange; i <= sampleRange; ++i) sum += texture(_MainTex, place + float(i) * pace) * _BlurFactor[abs(i)];
    return sum * (texture(_MainTex, place).a / max(sum.a, 0.0001)); // the edges of the picture stay whole
}
#endif

void main() {
    vec2 at = uv * _MainTex_ST.xy + _MainTex_ST.zw;
#ifdef KEYWORD_threeValue0
    at -= vec2(_threeValue0, _threeValue1);
#endif
#ifdef REEL
    at.y = (at.y + _mapIdVal) / _mapCount;
#endif
#ifdef DISTORTION
    // Drawn towards the centre within the range, whose edge is the harder the larger the coefficient.
    vec2 away = at - vec2(_CenterX, _CenterY);
    at -= away * _Strength / (1.0 + exp(clamp((length(away) - _Range) * _Coefficient, -30.0, 30.0)));
#endif
#ifdef PLAIN
    vec4 c = vec4(1.0);
#elif defined(BLUR)
    vec4 c = blurred(at);
#else
    vec4 c = texture(_MainTex, at);
#endif
#ifdef REEL
    if (_blurOnOff > 0.5) {
        for (int i = 1; i < 6; ++i) c += texture(_MainTex, at + vec2(0.0, float(i) * 0.19));
        c /= 6.0;
    }
#endif
#ifdef SUB_ALPHA
    c *= texture(_SubTex, at * _SubTex_ST.xy + _SubTex_ST.zw).r;
#endif
#ifdef CROSS_FADE
    vec2 at2 = at + _PositionOffset.xy;
    c = mix(figure(at, _MainTex, _SubTex, _FaceTex, _FaceAlphaTex, _FaceInfo, _FaceTexOffset),
            figure(at2, _MainTex2, _SubTex2, _FaceTex2, _FaceAlphaTex2, _FaceInfo2, _FaceTexOffset2),
            clamp(_FadeFactor, 0.0, 1.0));
#endif
#ifdef MASK
    c *= texture(_MaskTex, uv).r;
#endif
#ifdef FILTER
    c = vec4(c.rgb * _FilterColor.rgb, c.a) * _FilterColor.a;
#endif
#ifdef SILHOUETTE
    c = vec4(_FilterColor.rgb, 1.0) * c.a * _FilterColor.a;
#endif
#ifdef WIPE
    float shown = swept(texture(_WipeTex, onBody() + vec2(_WipeX, _WipeY)).r, _Volume, _Gradation);
    c *= shown;
#endif
#ifdef ERASURE
    // The body lies above the faces on its sheet. The sweep comes from before its one end and goes beyond the other.
    float height = (onBody().y - 0.25) / 0.75;
#ifdef REVERSE
    height = 1.0 - height;
#endif
    float shown = swept(0.2 + 0.6 * height, _Volume, _Gradation);
    c *= shown;
#endif
#ifdef FILTER_EDGE
    // The moving edge glows in the filter's colour.
    c.rgb = mix(c.rgb, _FilterColor.rgb * c.a, _FilterColor.a * 4.0 * shown * (1.0 - shown));
#endif
#ifdef FLASH
    float lit = 1.0 - swept(texture(_WipeTex, onBody() + vec2(_WipeX, _WipeY)).r, _Volume, _Gradation);
    c.rgb = mix(c.rgb, _FilterColor.rgb * c.a, lit * _FilterColor.a);
#endif
#ifdef CUTOUT
    float along = _IsVertical > 0.5 ? uv.y : uv.x;
    if (_IsProportion < 0.5) along = 1.0 - along;
    float ahead = _DisplayProgress * (1.0 + _TransmissionRatioRange) - along;
    c *= _TransmissionCoefficient > 0.0 ? clamp(ahead * _TransmissionCoefficient, 0.0, 1.0) : step(0.0001, ahead);
    c *= vec4(_MultiplySyntheticColor.rgb * _MultiplySyntheticColor.a, _MultiplySyntheticColor.a);
#endif
#ifdef BACK_FLASH
#ifdef REVERSE
    c = vec4(1.0 - swept(c.r, _Volume, _Gradation)); // light comes as the volume goes
#else
    c = vec4(swept(1.0 - c.r, _Volume, _Gradation));
#endif
#endif
#ifdef CHOCO
    vec3 sweet = texture(_ChocoTex, at).rgb * (0.4 + 0.6 * dot(c.rgb, vec3(0.3, 0.59, 0.11)));
    c.rgb = sweet * c.a;
#endif
#ifdef WATER
    // The shore upside down, wavering more the nearer the water is.
    vec2 seen = gl_FragCoord.xy / vec2(textureSize(_CustomGrabTexture, 0));
    float below = max(_WaterLine - seen.y, 0.0);
    seen = vec2(seen.x + sin(seen.y * 260.0 + _WaterTime * 3.0) * 0.012 * (0.2 + below * 3.0), _WaterLine + below);
    c.rgb = mix(texture(_CustomGrabTexture, seen).rgb * c.a, c.rgb, 0.66 + below * 0.6);
#endif
#ifdef ACTOR
    c.rgb += _AddColor.rgb * c.a;
    float height = (toObject * vec4(world, 1.0)).y; // in the figure's own measure
    c *= _fade * (1.0 - clamp(height - _y0, 0.0, 1.0));
    if (_ClipSharpnessY > 0.0) c *= clamp((height - _ClipSharpnessY) * 8.0 + 1.0, 0.0, 1.0);
#endif
#ifdef KEYWORD_customColor0
    c *= vec4(_customColor0.rgb * _customColor0.a, _customColor0.a);
#endif
#ifdef KEYWORD_oneValue
    vec2 spoke = uv - vec2(0.5);
    c *= step(fract(atan(spoke.x, spoke.y) / 6.2831853), _oneValue);
#endif
#ifdef KEYWORD_twoValue0
    float fromMiddle = length(uv - vec2(0.5)) * 2.0;
    c *= smoothstep(_twoValue0 - 0.03, _twoValue0, fromMiddle) * (1.0 - smoothstep(_twoValue1, _twoValue1 + 0.03, fromMiddle));
#endif
#ifdef KEYWORD_threeValue0
    c *= clamp(1.0 - _threeValue2, 0.0, 1.0);
#endif
#ifdef KEYWORD_saturation
    c.rgb = mix(vec3(dot(c.rgb, vec3(0.299, 0.587, 0.114))), c.rgb, _saturation);
    c.rgb = clamp((c.rgb - 0.5 * c.a) * _contrast + 0.5 * c.a, 0.0, c.a);
#endif
#ifdef CLINGING
    // Light that stays with somebody: it ends at this distance from the middle of his body, by his own measure.
    c *= 1.0 - smoothstep(_Reach * 0.4, _Reach, distance((_invrootMatrix * vec4(world, 1.0)).xyz, vec3(0.0, 1.1, 0.0)));
#endif
#ifdef PARTICLE
    c *= vec4(_TintColor.rgb * _TintColor.a, _TintColor.a);
#endif
    c *= vec4(_Color.rgb * _Color.a, _Color.a) * tint;
#ifdef LIT
    c.rgb *= _Ambient.rgb;
    float away = 1.0 / gl_FragCoord.w, thick = away * _FogRange.w;
    float mist = _FogRange.z < 1.5 ? _FogRange.z * clamp((away - _FogRange.x) / max(_FogRange.y - _FogRange.x, 0.001), 0.0, 1.0)
                                   : 1.0 - exp(_FogRange.z < 2.5 ? -thick : -thick * thick);
    c.rgb = mix(c.rgb, _FogColor.rgb * c.a, mist);
#endif
#ifdef SOFT_CLIP
    vec2 inPanel = (_PanelSpaceMatrix * toObject * vec4(world, 1.0)).xy * _PanelReplace.xy + _PanelReplace.zw;
    vec2 inside = (vec2(1.0) - abs(inPanel)) * _ClipSharpness.xy;
    c *= clamp(min(inside.x, inside.y), 0.0, 1.0);
#endif
#ifdef TEXTURE_CLIP
    vec2 inPanel = (_PanelSpaceMatrix * toObject * vec4(world, 1.0)).xy * _ClipRange0.zw + _ClipRange0.xy;
    vec2 fromPivot = inPanel + _ClipRotateInfo.xy;
    float sine = sin(_ClipRotateInfo.z), cosine = cos(_ClipRotateInfo.z);
    inPanel = vec2(fromPivot.x * cosine + fromPivot.y * sine, fromPivot.y * cosine - fromPivot.x * sine) - _ClipRotateInfo.xy;
    vec2 inMask = inPanel * 0.5 + vec2(0.5);
    bool isInside = inMask == clamp(inMask, 0.0, 1.0);
    c *= isInside ? texture(_ClipTex, inMask).a : 0.0;
#endif
#if defined(ACTOR) || defined(LIT)
    if (c.a < 0.004) discard; // what lies behind shows through
#endif
    result = c;
}
