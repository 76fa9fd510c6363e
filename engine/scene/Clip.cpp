#include "engine/scene/Clip.h"

#include "engine/base/ValueNames.h"

namespace engine {

DESCRIBE(ClipKey, Record, FIELDS(at, value, ease, arrive, leave))
DESCRIBE(ClipCurve, Record, FIELDS(node, field, keys))
DESCRIBE(ClipEvent, Record, FIELDS(at, call, argument))
DESCRIBE(Clip, Record, FIELDS(name, length, loop, curves, events))

namespace {

class ClipValueType final : public TypedValue<ValueType, ClipValue> {
public:
    Json Write(const void* value) const override {
        auto& held = *static_cast<const ClipValue*>(value);
        if (held.count < 2)
            return held.count ? Json(held.numbers[0]) : Json();
        Json json = Json::Array();
        for (int i = 0; i < held.count; ++i)
            json.Append(held.numbers[i]);
        return json;
    }
    // Names of the theme become numbers here, since only the template knows them.
    bool Read(void* value, const Json& json) const override {
        ClipValue read;
        if (json.IsNull()) {
            // not given
        } else if (json.IsArray()) {
            if (json.Size() > 4)
                return false;
            for (const Json& number : json.Items())
                if (!ValueTypeOf<float>().Read(&read.numbers[read.count++], number))
                    return false;
        } else if (ValueTypeOf<float>().Read(read.numbers, json)) {
            read.count = 1;
        } else if (bool flag = false; ValueTypeOf<bool>().Read(&flag, json)) {
            read = {{float(flag)}, 1};
        } else if (Colour c; ValueTypeOf<Colour>().Read(&c, json)) {
            read = {{c.r, c.g, c.b, c.a}, 4};
        } else {
            return false;
        }
        *static_cast<ClipValue*>(value) = read;
        return true;
    }
    void Copy(void* to, const void* from) const override {
        *static_cast<ClipValue*>(to) = *static_cast<const ClipValue*>(from);
    }
};

} // namespace

const ValueType& ValueTypeFor<ClipValue>::Instance() {
    static const ClipValueType value;
    return value;
}

ClipValue ClipCurve::At(float time) const {
    if (keys.empty())
        return {};
    auto next = std::ranges::upper_bound(keys, time, {}, [](const auto& key) { return key->at; });
    if (next == keys.begin())
        return keys.front()->value;
    if (next == keys.end())
        return keys.back()->value;
    const ClipKey &a = **std::prev(next), &b = **next;
    float length = b.at - a.at, t = (time - a.at) / length;
    bool hasSlopes = a.leave.count || b.arrive.count;
    float eased = hasSlopes ? 0 : Eased(b.ease, t);
    ClipValue value;
    value.count = std::max(a.value.count, b.value.count);
    for (int i = 0; i < value.count; ++i) {
        auto part = [&](const ClipValue& of) { return of.numbers[of.count == 1 ? 0 : i]; };
        float from = part(a.value), to = part(b.value);
        value.numbers[i] =
            hasSlopes ? (1 + 2 * t) * (1 - t) * (1 - t) * from + t * t * (3 - 2 * t) * to +
                            length * t * (1 - t) * ((1 - t) * part(a.leave) - t * part(b.arrive))
                      : from + (to - from) * eased;
    }
    return value;
}

float Clip::Length() const {
    float end = length;
    if (end > 0)
        return end;
    for (const auto& curve : curves)
        if (!curve->keys.empty())
            end = std::max(end, curve->keys.back()->at);
    for (const auto& event : events)
        end = std::max(end, event->at);
    return end;
}

} // namespace engine
