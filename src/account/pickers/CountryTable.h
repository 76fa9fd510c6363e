// CountryTable: the countries of the world.
#pragma once

class CountryData final : public Record {
    DESCRIBED(CountryData)

    int country_id = 0;
    int country_code = 0; // for telephone calls
    Text country_name_en, country_name_cn;
    Text ab; // of two letters
};

class CountryTable {
public:
    static const std::vector<std::string>& GetNames_En(); // in their order
};
