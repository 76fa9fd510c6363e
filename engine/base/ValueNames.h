// ValueNames: what names stand for where values are read from a template: "snug" for a length, "ink"
// for a colour, "List/Title" for a node. One counts while it lives; JSON from elsewhere knows none.
#pragma once

#include "engine/math/Colour.h"

#include <optional>
#include <string>
#include <string_view>

namespace engine {

class ValueType;

class ValueNames {
public:
    ValueNames();
    virtual ~ValueNames();
    ValueNames(const ValueNames&) = delete;
    ValueNames& operator=(const ValueNames&) = delete;

    static ValueNames* Current();

    virtual std::optional<double> FindNumber(std::string_view name) = 0;
    virtual std::optional<Colour> FindColour(std::string_view name) = 0;
    // Sets a field that refers to an object, see ValueType::Refer.
    virtual bool FindObject(std::string_view name, const ValueType& type, void* field) = 0;
    // The same with the nearest behaviour above that fits.
    virtual bool FindAbove(const ValueType& type, void* field) = 0;

private:
    ValueNames* outer_;
};

} // namespace engine
