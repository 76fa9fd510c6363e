// The gears of a two-wheeler, and what is heard of it.
#include "engine/draw/Particles.h"
#include "engine/physics/Wheel.h"
#include "engine/scene/Resting.h"
#include "engine/sound/SoundSource.h"
#include "vehicles/twowheels/TWVController.h"

#include <cmath>

namespace TwoWheelVehicle {

using engine::Lerp, engine::SoundSource;

constexpr float MinEngineRPM = 1000, MaxEngineRPM = 6000;

// Each wheel gets its own copy of the particles, put at its lowest point, so that they can rise at
// one wheel alone. It needs the wheels, which is why FindParts calls it last.
void TWVController::FindSounds() {
    auto find = [this](const char* name) {
        auto node = ThisNode().Find(name);
        return node ? node->Get<SoundSource>() : Ref<SoundSource>();
    };
    engineAudio = find("Hum");
    skidAudio = find("Skid");
    gearShiftingSound = find("Gear");
    crashAudio = find("Crash");
    auto dust = ThisNode().Find("WheelSlip");
    for (Part* part : {&front_, &rear_})
        if (dust) {
            auto own = dust->Copy(&part->wheel->ThisNode());
            own->SetLocalPosition(part->wheel->centre + Vector3::Down * part->wheel->radius);
            part->dust = own->Get<engine::Particles>();
        }
}

void TWVController::ShiftGears() {
    constexpr float gearShiftRate = 10, reserve = 500;
    constexpr float gearSpeed[] = {0, 36, 72, 108, 144}; // km/h
    constexpr int highest = int(std::size(gearSpeed)) - 1;
    float rear = rear_.wheel->TurnsPerMinute();
    float turns = std::abs(front_.wheel->TurnsPerMinute() + rear);
    // The turns of both wheels are added up. At 225 each, gear 0 gives (1000 + 10 * 450) / 1 =
    // 5500, the edge of shifting up, and gear 1 gives 2750.
    EngineRPM = std::clamp((MinEngineRPM + gearShiftRate * turns) / float(currentGear + 1),
                           MinEngineRPM, MaxEngineRPM);
    // The RPM above goes on for the sound, but no second change may start while one is under way.
    if (changingGear)
        return;
    // The sum of turns has lost its sign, so the rear wheel is asked too: going backwards does not
    // shift up.
    if (currentGear < highest && EngineRPM > MaxEngineRPM - reserve && rear >= 0) {
        StartRoutine(engine::Resting(ChangeGear(currentGear + 1)));
    } else if (currentGear > 0 && EngineRPM < MinEngineRPM + reserve) {
        // The gear is chosen by speed and may skip some: 80 km/h gives gear 2, 20 km/h gives gear
        // 0.
        int gear = highest;
        while (gear > 0 && Speed() <= gearSpeed[gear])
            --gear;
        StartRoutine(engine::Resting(ChangeGear(gear)));
    }
}

// For half a second changingGear holds back the torque in Engine. The new gear counts only after
// that, so until then the RPM is worked out with the old one.
Routine TWVController::ChangeGear(int gear) {
    changingGear = true;
    if (gearShiftingSound)
        gearShiftingSound->Play();
    co_await Seconds(0.5f);
    changingGear = false;
    currentGear = gear;
}

// Louder with more power, and silent where it stands.
void TWVController::Hum() {
    constexpr float slow = 3;
    if (!engineAudio)
        return;
    float time = 5 * Clock::FrameTime();
    // Grows with speed up to 3 m/s: half at 1.5. It uses the seen speed, so that vehicles driven
    // elsewhere are heard too.
    float part = VehicleState() > Parked ? std::min(std::abs(seenSpeed_) / slow, 1.f) : 0;
    engineAudio->volume =
        Lerp(engineAudio->volume, std::clamp(mPowerInput, 0.35f, 0.85f) * part, time);
    // At 1000 RPM this is about 0.05 and at 6000 about 0.76, so the pitch aims at 1.05 to 1.76.
    float fast = (EngineRPM - MinEngineRPM / 1.5f) / (MinEngineRPM + MaxEngineRPM);
    engineAudio->pitch = Lerp(engineAudio->pitch, Lerp(1, 2, fast), time);
    // The volume only draws near to 0 and may not reach it, hence a small limit for stopping the
    // sound.
    bool isHeard = engineAudio->volume > 0.01f;
    if (isHeard != engineAudio->IsPlaying())
        isHeard ? engineAudio->Play() : engineAudio->Stop();
}

void TWVController::Skid() {
    auto slip = [](const Part& part) {
        const auto& touch = part.wheel->Ground();
        return touch ? Vector2(std::abs(touch->sidewaysSlip), std::abs(touch->forwardSlip))
                     : Vector2();
    };
    Vector2 front = slip(front_), rear = slip(rear_);
    bool moves = mRigid->Velocity().Length() > 1;
    // These marks are set before the check for a sound, as ShowDust needs them in models without
    // one. Slipping sideways counts for the front wheel only.
    front_.slips = moves && (front.x > 0.25f || front.y > 0.5f);
    rear_.slips = moves && rear.y > 0.5f;
    if (!skidAudio)
        return;
    bool skids = front_.slips || rear_.slips;
    // Slips of 0.5 sideways and 0.4 ahead in front, with 0.8 behind, give 0.5 + 1.2 / 4 = 0.8.
    // Afterwards it fades, from full volume within a second.
    skidAudio->volume = skids ? std::min(front.x + (front.y + rear.y) / 4, 1.f)
                              : std::max(skidAudio->volume - Clock::FixedStep, 0.f);
    if (skids && !skidAudio->IsPlaying())
        skidAudio->Play();
}

// Skid renews the slips only while it is driven here, so elsewhere the old ones are ignored and
// the dust stops.
void TWVController::ShowDust() {
    for (const Part* part : {&front_, &rear_})
        if (bool rises = IsDrivenHere() && part->slips;
            part->dust && rises != part->dust->IsPlaying())
            rises ? part->dust->Play() : part->dust->Stop();
}

void TWVController::OnContactEnter(const engine::Contact& contact) {
    constexpr float hard = 10;
    if (crashAudio && IsDrivenHere() && contact.velocity.Length() > hard)
        crashAudio->Play();
}

} // namespace TwoWheelVehicle
