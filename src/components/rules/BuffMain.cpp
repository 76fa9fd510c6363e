/*
 * Runs timed buffs for one player and hands them the sum of the movespeed. AddBuffer files each
 * buff by its id and puts its gameattr into mattr; Loop ages them in fixed steps, drops those that
 * are over and passes the sum on. The gameattr is shared, so what Step changes in it shows in the
 * next Sum by itself.
 */
#include "components/rules/BuffMain.h"

#include "player/Player.h"

#include <algorithm>

namespace MoxBuff {

// -- Sums ------------------------------------------------------------------------------------------------------------

void GameAttr::AddAttr(const Shared<gameattr>& attr) { attrs.push_back(attr); }
void GameAttr::ReduceAttr(const Shared<gameattr>& attr) { attrs.Remove(attr); }

float GameAttr::Sum(gameattrtype type) const {
    float sum = 0;
    for (const auto& attr : attrs)
        sum += attr->attrtype == type ? attr->countvalue() : 0;
    return sum;
}

void GameAttr::UpdataAttr(Player& player) { player.AddSpeed(Sum(gameattrtype::movespeed)); }

// -- Buffs -----------------------------------------------------------------------------------------------------------

void BuffMain::AddBuffer(const Shared<bufferdata>& data) {
    if (!data || !mtoy || !mtoy->ThisNode().IsActive())
        return;
    // The data given the second time is dropped: the running buff takes its own full duration
    // again.
    if (Buff* running = mbufferdic.Get(data->id)) {
        running->duration = running->data->duration;
        return;
    }
    mbufferdic[data->id] = {data, std::max(0.f, data->duration)};
    mattr.AddAttr(data->mattr);
    mattr.UpdataAttr(*mtoy);
}

void BuffMain::RemoveBuffer(int id) {
    const Buff* buff = mbufferdic.Get(id);
    if (!buff)
        return;
    mattr.ReduceAttr(buff->data->mattr);
    mbufferdic.erase(id);
    if (mtoy)
        mattr.UpdataAttr(*mtoy);
}

void BuffMain::Clear() {
    // Goes over a copy, as RemoveBuffer erases from the map.
    for (const auto& [id, buff] : Map(mbufferdic))
        RemoveBuffer(id);
}

// Their growth is counted in steps, so that it is the same on every phone.
void BuffMain::Loop() {
    constexpr float step = 1 / 60.f;
    if (mbufferdic.empty() || !mtoy)
        return;
    std::vector<int> over;
    // A frame of 0.04 seconds makes two steps and leaves about 0.007 for the next one.
    for (untold_ += Clock::FrameTime(); untold_ >= step; untold_ -= step)
        for (auto& [id, buff] : mbufferdic)
            if (!Step(buff, step))
                over.push_back(id);
    // Several steps in one frame can list an id twice; RemoveBuffer ignores one that is gone.
    for (int id : over)
        RemoveBuffer(id);
    mattr.UpdataAttr(*mtoy);
}

bool BuffMain::Step(Buff& buff, float time) {
    if (buff.duration <= 0)
        return true; // until somebody removes it
    buff.bufftime += time;
    buff.duration -= time;
    gameattr& attr = *buff.data->mattr;
    // With an accelerationvalue of 0.6, the step at bufftime 0.5 adds 0.3, up to limitvalue. After
    // accelerationtime the loss in each step grows likewise with falling, at 1.5 times the rate.
    if (attr.accelerationvalue != 0 && buff.bufftime < attr.accelerationtime) {
        attr.attrvalue =
            std::min(attr.attrvalue + attr.accelerationvalue * buff.bufftime, attr.limitvalue);
    } else if (attr.accelerationvalue != 0) {
        buff.falling += time;
        attr.attrvalue -= 1.5f * attr.accelerationvalue * buff.falling;
        if (attr.attrvalue < 0)
            return false;
    }
    return buff.duration > 0;
}

} // namespace MoxBuff
