// Described: the common root of objects and records, whose classes know their own description.
#pragma once

namespace engine {

class Type;
struct Access;

class Described {
public:
    virtual ~Described() = default;
    virtual const Type& GetType() const = 0;

    // Called after a clip, or SetField, wrote described fields of a living object.
    virtual void FieldsChanged() {}
};

} // namespace engine

// First line of a described class.
#define DESCRIBED(Class_)                                                                          \
    friend struct engine::Access;                                                                  \
                                                                                                   \
public:                                                                                            \
    using DescribedAs = Class_;                                                                    \
    static const engine::Type& StaticType();                                                       \
    const engine::Type& GetType() const override { return StaticType(); }
