// MoxGameConfig: the designers' tables that single features read by themselves.
#pragma once

class MoxGameConfig {
public:
    static void Init(const Json& document);
};
