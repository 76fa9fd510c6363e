// JsonDataTool: what replies have, and places and colours as saved documents write them.
#pragma once

class JsonDataTool {
public:
    static bool ContainKey(const Json& data, std::string_view key) { return data.Has(key); }

    // Objects of texts with two decimals: {"x":"1.00","y":"2.50"}.
    static Json RefJson(Quaternion T);
    static Json RefJson(Colour T);
    static Json RefJson(Vector3 point);
    static Json RefJson(Vector2 point);
};
