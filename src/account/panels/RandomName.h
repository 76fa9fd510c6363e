// RandomName: makes up names such as "Happy Tiger".
#pragma once

class RandomName {
public:
    static void LoadNameText();         // reads the words, once
    static std::string GetRandomName(); // "" without words

private:
    static inline std::vector<std::string> names, adjectives;
};
