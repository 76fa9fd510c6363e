/*
 * Switches the lamps of a patrol vehicle by two keys and by brakingNow of its TWVController. Shine
 * does all the switching and changes the mesh's glow together with the light. The flashing lamps
 * are run by three routines side by side, which SwitchSiren starts and stops.
 */
#include "vehicles/twowheels/TWVPoliceLights.h"

#include "engine/draw/Light.h"
#include "engine/draw/Renderer.h"
#include "engine/input/Keys.h"
#include "engine/scene/Resting.h"
#include "vehicles/twowheels/TWVController.h"

namespace TwoWheelVehicle {

DESCRIBE(TWVPoliceLights, Behaviour,
         FIELDS(headLight, brakeLight, lights, rightSignals, leftSignals, miscLights))
DESCRIBE(BikePoliceLights, TWVPoliceLights)

static void Shine(const Ref<Node>& lamp, bool on) {
    if (auto renderer = lamp->GetBelow<engine::Renderer>())
        if (auto material = renderer->OwnMaterial()) {
            // The glow takes the lamp's own colour, so a red lamp shines red.
            material->SetColour("_EmissionColor", material->GetColour("_BaseColor"));
            material->SetKeyword("_EMISSION", on);
        }
    if (auto light = lamp->GetBelow<engine::Light>())
        light->SetEnabled(on);
}

// The brake lamp is put out here because PerFrame touches it only on a change, and brakes_ starts
// as false.
void TWVPoliceLights::FirstRun() {
    motorScript = Get<TWVController>();
    if (brakeLight)
        Shine(brakeLight, false);
}

void TWVPoliceLights::PerFrame() {
    bool brakes = motorScript && motorScript->brakingNow;
    if (std::exchange(brakes_, brakes) != brakes && brakeLight)
        Shine(brakeLight, brakes);
    if (headLight && engine::Keys::WentDown(engine::Key::L))
        Shine(headLight, headLightsOn = !headLightsOn);
    if (engine::Keys::WentDown(engine::Key::G))
        SwitchSiren();
}

void TWVPoliceLights::SwitchSiren() {
    sirenOn = !sirenOn;
    if (!sirenOn)
        return StopAllRoutines();
    Lamps signals = rightSignals;
    // Right and left go into one list, so they flash in turn and not at the same time.
    signals.insert(signals.end(), leftSignals.begin(), leftSignals.end());
    using engine::Resting;
    StartRoutine(Resting(Flash(lights, 1)));
    StartRoutine(Resting(Flash(signals, 0)));
    StartRoutine(Resting(Flash(miscLights, 0)));
}

// Takes the list by value: the routine outlives the call that starts it, and signals is a local
// there.
Routine TWVPoliceLights::Flash(Lamps lamps, float pause) {
    constexpr int times = 4;
    constexpr float pulse = 0.05f;
    // An empty list ends the routine at once, as the loop would otherwise go on with nothing to
    // show.
    while (!lamps.empty()) {
        co_await Seconds(pause);
        for (const auto& lamp : lamps)
            for (int i = 0; i < 2 * times; ++i) {
                // Eight steps of 0.05 s make four flashes in 0.4 s, the last step being dark. An
                // empty place in the list still takes its time, which keeps the rhythm.
                if (lamp)
                    Shine(lamp, i % 2 == 0);
                co_await Seconds(pulse);
            }
    }
}

} // namespace TwoWheelVehicle
