/*
 * Dims and brightens a light by a chain of tweens: SetArg starts one for the present step, and its
 * end calls SetArg for the next, round and round the table. StopUpdata breaks the chain by killing
 * the tween.
 */
#include "games/werewolf/staging/FireLight.h"

#include "engine/draw/Light.h"

#include <algorithm>

DESCRIBE(FireLight, Behaviour)

void FireLight::FirstRun() {
    _light = Get<engine::Light>();
    if (!_light)
        return;
    Colour colour = _light->colour;
    _cv = std::max({colour.r, colour.g, colour.b});
    // Scales the brightest channel to 1: {0.8, 0.4, 0.2} gives _cv 0.8 and full_ {1, 0.5, 0.25}.
    // Black would divide by zero, so it stays.
    full_ = _cv > 0 ? Colour{colour.r / _cv, colour.g / _cv, colour.b / _cv, colour.a} : colour;
    SetArg();
}

// Hue and saturation stay as they are.
void FireLight::SetArg() {
    struct Step {
        float value, time;
    };
    static constexpr Step steps[] = {{0.6f, 0.9f}, {0.1f, 1},    {0.8f, 1.6f}, {0.1f, 0.9f},
                                     {0.3f, 1.1f}, {0.1f, 1.6f}, {0.8f, 1.3f}, {0.1f, 0.9f},
                                     {0.5f, 0.6f}, {0.1f, 0.9f}, {0.7f, 1.4f}, {0.1f, 1.3f},
                                     {0.6f, 1.1f}, {0.1f, 0.8f}, {0.6f, 0.9f}, {0.1f, 0.7f}};
    auto [value, time] = steps[index];
    index = (index + 1) % std::size(steps);
    // Starts from the present _cv, so a restart in mid-step doesn't jump.
    tween = engine::StartTween(Ref<Object>(this), time, [this, from = _cv, value](float part) {
                _cv = engine::Mix(from, value, part);
                if (_light)
                    _light->colour = {full_.r * _cv, full_.g * _cv, full_.b * _cv, full_.a};
            }).OnComplete({this, &FireLight::SetArg});
}

void FireLight::StartUpdate() {
    StopUpdata();
    index = 0;
    SetArg();
}
void FireLight::StopUpdata() { tween.Kill(); }
void FireLight::Destroyed() { StopUpdata(); }
