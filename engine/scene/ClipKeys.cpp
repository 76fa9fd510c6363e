/*
 * Keeps the keys of a curve sorted by time in flat arrays, samples them, and reads and writes them
 * as Json. Every key takes parts_ places in values_ and, once some key has slopes, twice that in
 * slopes_; eases_ is either empty or has one entry a key. Add keeps the arrays in step, and Sample
 * counts on that when it works out positions. The two value types at the end read into a fresh
 * value and build the keys through Add, so a file's keys needn't be in order.
 */
#include "engine/scene/ClipKeys.h"

#include "engine/base/ValueNames.h"

namespace engine {

// A lone number answers for whichever part is asked for.
static float PartOf(const ClipValue& value, int part) {
    return value.numbers[value.count == 1 ? 0 : part];
}

// What was one number for all parts becomes one for each.
void ClipKeys::Widen(int parts) {
    // Walks the old numbers one group of parts_ at a time. From one part to three, 5 becomes 5, 5,
    // 5; from two to four, the last is repeated: 1, 2 becomes 1, 2, 2, 2. Slopes are stored in
    // groups of the same size, so the same walk serves them.
    auto widen = [&](std::vector<float>& numbers) {
        std::vector<float> wide;
        for (std::size_t i = 0; i < numbers.size(); i += parts_)
            for (int part = 0; part < parts; ++part)
                wide.push_back(numbers[i + (parts_ == 1 ? 0 : std::min(part, parts_ - 1))]);
        numbers = std::move(wide);
    };
    if (parts_) {
        widen(values_);
        widen(slopes_);
    }
    parts_ = parts;
}

void ClipKeys::Add(const ClipKey& key) {
    // Widening comes first, because the positions below are counted with the final parts_.
    if (key.value.count > parts_)
        Widen(key.value.count);
    if (!parts_)
        return; // a key without a value
    // The first ease other than linear fills in the keys before it. This must happen while times_
    // still lacks the new key, or eases_ would become one too long.
    if (key.ease != Ease::Linear && eases_.empty())
        eases_.assign(times_.size(), Ease::Linear);
    bool hasSlopes = key.arrive.count || key.leave.count;
    if (hasSlopes && slopes_.empty())
        slopes_.assign(values_.size() * 2, 0);

    // The upper bound puts a key after those of the same time, so two keys at 1 make a jump there
    // from the first value to the second.
    auto place = std::ranges::upper_bound(times_, key.at);
    // Taken now, since inserting into times_ makes `place` invalid.
    std::size_t index = place - times_.begin();
    times_.insert(place, key.at);
    if (!eases_.empty() || key.ease != Ease::Linear)
        eases_.insert(eases_.begin() + index, key.ease);
    for (int part = 0; part < parts_; ++part)
        values_.insert(values_.begin() + index * parts_ + part, PartOf(key.value, part));
    // With 3 parts, key 2 has its slopes from 12 on: three for arriving, then three for leaving.
    // Once any key has slopes, those without get zeros to keep the positions right.
    if (hasSlopes || !slopes_.empty())
        for (int part = 0; part < 2 * parts_; ++part)
            slopes_.insert(slopes_.begin() + index * 2 * parts_ + part,
                           part < parts_ ? PartOf(key.arrive, part)
                                         : PartOf(key.leave, part - parts_));
}

ClipKey ClipKeys::operator[](int index) const {
    ClipKey key;
    // at() throws for an index out of range, which guards the unchecked reads below.
    key.at = times_.at(index);
    key.ease = eases_.empty() ? Ease::Linear : eases_[index];
    auto take = [&](ClipValue& value, const float* numbers) {
        value.count = parts_;
        std::copy_n(numbers, parts_, value.numbers);
    };
    take(key.value, &values_[std::size_t(index) * parts_]);
    if (!slopes_.empty()) {
        take(key.arrive, &slopes_[std::size_t(index) * 2 * parts_]);
        take(key.leave, &slopes_[(std::size_t(index) * 2 + 1) * parts_]);
    }
    return key;
}

void ClipKeys::Sample(float time, int& near, float* numbers) const {
    int last = Count() - 1;
    // The guess holds while `time` lies from its key up to just before the next; otherwise a
    // binary search finds the key. The tests of `near` come first, so that times_ isn't read out
    // of range.
    if (near < 0 || near >= last || time < times_[near] || time >= times_[near + 1])
        near = int(std::ranges::upper_bound(times_, time) - times_.begin()) - 1;
    const float* from = &values_[std::size_t(std::max(near, 0)) * parts_];
    // Before the first key `near` is -1 and the first value holds; from the last key on, the last
    // one does. At least one key has to exist, which At checks for itself.
    if (near < 0 || near == last) {
        std::copy_n(from, parts_, numbers);
        return;
    }
    const float* to = from + parts_;
    // The length can't be 0: `time` is not before the one key and is before the other.
    float length = times_[near + 1] - times_[near], t = (time - times_[near]) / length;
    if (!slopes_.empty()) {
        // The leaving slopes of this key lie right before the arriving ones of the next, hence the
        // single step of parts_.
        const float* leave = &slopes_[(std::size_t(near) * 2 + 1) * parts_];
        const float* arrive = leave + parts_;
        // A cubic Hermite curve; `length` turns slopes a second into slopes over the span. From 0
        // to 1 in 2 seconds, leaving with slope 1 and arriving with 0, the middle is 0.5 + 0.25 =
        // 0.75.
        for (int i = 0; i < parts_; ++i)
            numbers[i] = (1 + 2 * t) * (1 - t) * (1 - t) * from[i] + t * t * (3 - 2 * t) * to[i] +
                         length * t * (1 - t) * ((1 - t) * leave[i] - t * arrive[i]);
        return;
    }
    // The ease belongs to the key being approached, not to the one left behind.
    if (!eases_.empty())
        t = Eased(eases_[near + 1], t);
    for (int i = 0; i < parts_; ++i)
        numbers[i] = from[i] + (to[i] - from[i]) * t;
}

ClipValue ClipKeys::At(float time) const {
    ClipValue value;
    if (times_.empty())
        return value;
    int near = 0;
    value.count = parts_;
    Sample(time, near, value.numbers);
    return value;
}

// -- As they stand in files --------------------------------------------------------------------------

namespace {

// Stands in files as nothing, one plain value or a list, depending on the count.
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
    // A colour's name in the theme becomes numbers here, since only the template knows it.
    bool Read(void* value, const Json& json) const override {
        // Filled apart and copied at the end, so a failed Read leaves the old value as it was.
        ClipValue read;
        if (json.IsNull()) {
            // not given
        } else if (json.IsArray()) {
            // Checked before reading, since `numbers` has room for four.
            if (json.Size() > 4)
                return false;
            for (const Json& number : json.Items())
                if (!ValueTypeOf<float>().Read(&read.numbers[read.count++], number))
                    return false;
        } else if (auto number = ParseNumber(json.AsText())) {
            // Numbers are tried before yes or no, and colours last. Yes becomes 1 and no becomes
            // 0, as one part; a colour becomes four.
            read = {{float(*number)}, 1};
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

class ClipKeysType final : public TypedValue<ValueType, ClipKeys> {
public:
    Json Write(const void* value) const override {
        auto& keys = *static_cast<const ClipKeys*>(value);
        Json json = Json::Array();
        for (int i = 0; i < keys.Count(); ++i) {
            ClipKey key = keys[i];
            Json one = Json::Object({{"at", key.at}, {"value", Numbers().Write(&key.value)}});
            // A key has either slopes or an ease in the file. Once a curve has slopes, operator[]
            // gives them for each of its keys, so all are written that way.
            if (key.arrive.count || key.leave.count) {
                one.Set("arrive", Numbers().Write(&key.arrive));
                one.Set("leave", Numbers().Write(&key.leave));
            } else {
                one.Set("ease", ValueTypeOf<Ease>().Write(&key.ease));
            }
            json.Append(one);
        }
        return json;
    }
    bool Read(void* value, const Json& json) const override {
        ClipKeys keys;
        for (const Json& one : json.Items()) {
            ClipKey key;
            // Parts that are left out keep their defaults, so a key without "at" stands at 0. One
            // part that can't be read fails the whole curve.
            if (!one.IsObject() || !ReadPart(one["at"], key.at) ||
                !Numbers().Read(&key.value, one["value"]) || !ReadPart(one["ease"], key.ease) ||
                !Numbers().Read(&key.arrive, one["arrive"]) ||
                !Numbers().Read(&key.leave, one["leave"]))
                return false;
            keys.Add(key);
        }
        *static_cast<ClipKeys*>(value) = std::move(keys);
        return json.IsArray() || json.IsNull();
    }
    void Copy(void* to, const void* from) const override {
        *static_cast<ClipKeys*>(to) = *static_cast<const ClipKeys*>(from);
    }

private:
    static const ValueType& Numbers() { return ValueTypeOf<ClipValue>(); }
    template <class T>
    static bool ReadPart(const Json& json, T& part) {
        return json.IsNull() || ValueTypeOf<T>().Read(&part, json);
    }
};

} // namespace

// One shared instance, made at the first call, so other static values may ask for it while they
// are set up.
const ValueType& ValueTypeFor<ClipValue>::Instance() {
    static const ClipValueType value;
    return value;
}

const ValueType& ValueTypeFor<ClipKeys>::Instance() {
    static const ClipKeysType value;
    return value;
}

} // namespace engine
