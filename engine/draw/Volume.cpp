/*
 * Lets a Setting stand in a template as its bare value, and keeps running volumes in DrawWorld's
 * list. The adapter for Setting<T> hands the work to the type of the inner value and marks the
 * setting as overridden once a value was taken in. The descriptions below name the fields that
 * templates see, and put the lens effects directly under Volume although they lie within
 * `effects`.
 */
#include "engine/draw/Volume.h"

#include "engine/base/Type.h"
#include "engine/draw/DrawWorld.h"

namespace engine {

// A template gives the value alone.
template <class T>
struct ValueTypeFor<Setting<T>> {
    class Value final : public ValueType {
        static Setting<T>& At(void* field) { return *static_cast<Setting<T>*>(field); }
        static const Setting<T>& At(const void* field) {
            return *static_cast<const Setting<T>*>(field);
        }
        static bool Override(void* field, bool isSet) {
            // A failed read leaves an earlier mark standing, since `|=` can set it but not clear
            // it.
            At(field).overrides |= isSet;
            return isSet;
        }
        Json Write(const void* field) const override {
            return ValueTypeOf<T>().Write(&At(field).value);
        }
        bool Read(void* field, const Json& json) const override {
            return Override(field, ValueTypeOf<T>().Read(&At(field).value, json));
        }
        // Takes the mark along with the value, whereas Get hands out the value alone.
        void Copy(void* to, const void* from) const override { At(to) = At(from); }
        Any Get(const void* field) const override { return Any(At(field).value); }
        bool Set(void* field, const Any& from) const override {
            return Override(field, ValueTypeOf<T>().Set(&At(field).value, from));
        }
    };
    static const ValueType& Instance() {
        static const Value value;
        return value;
    }
};

DESCRIBE(Effect, Record, FIELDS(active))
DESCRIBE(ChromaticAberration, Effect, FIELDS(intensity))
DESCRIBE(LensDistortion, Effect, FIELDS(intensity))
DESCRIBE(PaniniProjection, Effect, FIELDS(distance))
DESCRIBE(DepthOfField, Effect, FIELDS(focusDistance, focalLength, aperture))

DESCRIBE(Volume, Behaviour, FIELDS(weight, priority),
         FIELD_AS(effects.lensDistortion, "lensDistortion"),
         FIELD_AS(effects.chromaticAberration, "chromaticAberration"),
         FIELD_AS(effects.panini, "panini"), FIELD_AS(effects.depthOfField, "depthOfField"))

void Volume::Enabled() { DrawWorld::Now().volumes.push_back(this); }
void Volume::Disabled() { std::erase(DrawWorld::Now().volumes, this); }

} // namespace engine
