/*
 * Runs a day of 600 seconds from one number, colorc: it falls from 1 to 0 in 225 seconds, rests
 * there for 150 and climbs back in 225. Each frame the sun's colour, the sky's tint and the flat
 * ambient light are all set from it.
 */
#include "scene/light/D2NController.h"

#include "engine/draw/Environment.h"
#include "engine/draw/Light.h"

DESCRIBE(D2NController, Behaviour)

constexpr float Fade = 225, Night = 150; // seconds
static const Colour Lightest = Colour::FromBytes(190, 190, 190);

void D2NController::FirstRun() {
    sunlight = ThisNode().Get<engine::Light>();
    auto& around = engine::Environment::Now();
    if (around.sky) // a copy, as other scenes have the same sky
        sky = around.sky = around.sky->Copy();
    around.ambient = engine::AmbientSource::Flat;
}

void D2NController::Destroyed() { Destroy(sky); }

void D2NController::PerFrame() {
    float time = engine::Clock::FrameTime();
    // That is 90 degrees in one fade: from 90 to 180 by nightfall, held at 360 by night, then up
    // to 450, which is 90 again.
    ax += time * 0.4f;
    colorc += flag * time / Fade;
    if (colorc <= 0) {
        colorc = flag = 0;
        eveningtime += time;
        ax = 360;
    } else if (colorc >= 1) {
        colorc = 1;
        flag = -1;
    }
    if (eveningtime >= Night) {
        flag = 1;
        eveningtime = 0;
    }
    ThisNode().SetLocalAngles({ax, 135, 135});
    Colour light = Colour::Lerp(Colour::Black, Lightest, colorc);
    if (sky)
        sky->SetColour("_Tint", light);
    if (sunlight)
        sunlight->colour = light;
    engine::Environment::Now().flat = light;
}
