// WISNames: what texts call somebody at the table.
#pragma once

class WISNames {
public:
    // Their name, safe among a text's own tags; "Seat 3" while it isn't known.
    static std::string Of(const std::string& userId, std::uint32_t sit);
};
