// DataTable: the tables of avatars and their editor, which the client brings along as content/tables/NAME.txt:
// a row in each line, its cells parted by tabs. What stands before the first tab is a remark; lines with
// one are left out.
//
//   for (const auto& row : DataTable<DRHair>::All()) ...
//   if (auto row = DataTable<DRHair>::Get(3)) ...
#pragma once

// The rows' fields are described in the order of the columns.
class DataRow : public Record {
    DESCRIBED(DataRow)

    int Id = 0;

    // False, and a line in the log, when a cell can't be read or is missing.
    bool ParseDataRow(std::string_view text);
    // The same from a table in its packed form.
    bool ParseDataRow(std::string_view bytes, std::size_t startIndex, std::size_t length);

    static std::vector<std::string> Lines(const std::string& table);
};

template <class R>
class DataTable {
public:
    static const std::vector<Shared<R>>& All() {
        static PerWorld<std::optional<std::vector<Shared<R>>>> rows;
        if (!*rows) {
            rows->emplace();
            std::string name(R::StaticType().ShortName().substr(2)); // without DR
            for (const std::string& line : DataRow::Lines(name))
                if (auto row = Create<R>(); row->ParseDataRow(line))
                    (*rows)->push_back(row);
        }
        return **rows;
    }
    static Shared<R> Get(int id) {
        for (const auto& row : All())
            if (row->Id == id)
                return row;
        return {};
    }
};
