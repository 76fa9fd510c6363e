// CustomCommonGet: tells which item the user has got, with two buttons.
#pragma once

class CustomCommonGet final {
public:
    static void Set(const std::string& title, const std::string& thingName, const std::string& icon,
                    const Callback<>& act, const Callback<>& failact, const std::string& desc,
                    const std::string& sureText, const std::string& cancelText);
};
