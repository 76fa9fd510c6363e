// Recipe: how the meal of a cookbook's row is cooked and shown: "aniName,cook_stir|time,6000|localPos,0,0.1,0".
//
//   Recipe recipe(*row);
//   recipe.Seconds("time");
#pragma once

struct CFG_Vantor_cookbook;

class Recipe {
public:
    explicit Recipe(const CFG_Vantor_cookbook& row);

    // What the row leaves out is "" or zero.
    std::string Name(std::string_view key) const;
    float Seconds(std::string_view key) const; // the row has milliseconds
    Vector3 Vector(std::string_view key) const;

    // None when it isn't in the book.
    static Shared<CFG_Vantor_cookbook> Find(const std::string& id);

private:
    std::map<std::string, std::string, std::less<>> settings_;
};
