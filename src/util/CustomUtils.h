// CustomUtils: one-line ways to the shared dialogs, toasts and services.
#pragma once

class CustomUtils {
public:
    static void BobAlter(const std::string& text); // a toast, translated
};
