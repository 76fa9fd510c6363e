// Skin, faces and eyes: a surface with make-up on it, which clothes may cover. Masks say where:
// each of their channels stands for one part of the face, with a colour and a picture of its own,
// whose opacity says how much.
#define PAINTED
#define PERSON // has so many pictures that phones have no place for others
uniform sampler2D _MakeUpMask1_RGB = clear;
uniform vec4 _MakeUpMask1_RGBPlace = vec4(1, 1, 0, 0);
uniform sampler2D _MakeUpMask2_RGB = clear;
uniform vec4 _Mask1_Rchannel_ColorAmountA = vec4(1, 1, 1, 0);
uniform vec4 _Mask1_Gchannel_ColorAmountA = vec4(1, 1, 1, 0);
uniform vec4 _Mask1_Bchannel_ColorAmountA = vec4(1, 1, 1, 0);
uniform vec4 _Mask1_Achannel_ColorAmountA = vec4(1, 1, 1, 0);
uniform vec4 _Mask2_Rchannel_ColorAmountA = vec4(1, 1, 1, 0);
uniform sampler2D _Mask1_Rchannel_TextureAmountA = clear;
uniform vec4 _Mask1_Rchannel_TextureAmountAPlace = vec4(1, 1, 0, 0);
uniform sampler2D _Mask1_Gchannel_TextureAmountA = clear;
uniform sampler2D _Mask1_Bchannel_TextureAmountA = clear;
uniform sampler2D _Mask2_Rchannel_TextureAmountA = clear;
// Black where the top, the bottoms and the shoes cover the skin.
uniform sampler2D _ClothMask1 = white;
uniform sampler2D _ClothMask2 = white;
uniform sampler2D _ClothMask3 = white;
#include surface

vec3 WithColour(vec3 skin, vec4 colour, float where) {
    return mix(skin, colour.rgb, colour.a * where);
}
vec3 WithPicture(vec3 skin, sampler2D picture, vec2 at, float where) {
    vec4 seen = texture(picture, at);
    return mix(skin, seen.rgb, seen.a * where);
}

vec4 Painted(vec4 picture) {
    float shown = min(texture(_ClothMask1, uv).r,
                      min(texture(_ClothMask2, uv).r, texture(_ClothMask3, uv).r));
    if (shown < 0.25)
        discard;
    vec3 skin = picture.rgb;
#ifndef ShadowCaster
    vec2 at = (uv - _BaseMapPlace.zw) / _BaseMapPlace.xy; // these two have places of their own
    vec4 first = texture(_MakeUpMask1_RGB, at * _MakeUpMask1_RGBPlace.xy + _MakeUpMask1_RGBPlace.zw);
    if (first != vec4(0)) {
        vec4 place = _Mask1_Rchannel_TextureAmountAPlace;
        skin = WithColour(skin, _Mask1_Rchannel_ColorAmountA, first.r);
        skin = WithPicture(skin, _Mask1_Rchannel_TextureAmountA, at * place.xy + place.zw, first.r);
        skin = WithColour(skin, _Mask1_Gchannel_ColorAmountA, first.g);
        skin = WithPicture(skin, _Mask1_Gchannel_TextureAmountA, uv, first.g);
        skin = WithColour(skin, _Mask1_Bchannel_ColorAmountA, first.b);
        skin = WithPicture(skin, _Mask1_Bchannel_TextureAmountA, uv, first.b);
        skin = WithColour(skin, _Mask1_Achannel_ColorAmountA, 1.0 - first.a);
    }
    float second = texture(_MakeUpMask2_RGB, uv).r;
    if (second > 0.0) {
        skin = WithColour(skin, _Mask2_Rchannel_ColorAmountA, second);
        skin = WithPicture(skin, _Mask2_Rchannel_TextureAmountA, uv, second);
    }
#endif
    return vec4(skin, picture.a);
}
