/*
 * Turns table rows into the described fields of a DataRow, from text or from a packed binary form.
 * Both ways walk the same list of columns, so the order in a row's description has to match the
 * order of the data. Lines supplies the text rows that DataTable::All parses and keeps; a row that
 * fails is logged and reported as false.
 */
#include "config/tables/DataTable.h"

#include "engine/files/Content.h"

DESCRIBE(DataRow, Record, FIELDS(Id))

std::vector<std::string> DataRow::Lines(const std::string& table) {
    auto file = engine::Content::Read("tables/" + table + ".txt");
    if (!file) {
        Log::Error(Format("Can not load data table '{0}' from '{1}' with error message '{2}'.",
                          table, "tables/" + table + ".txt", file.error()));
        return {};
    }
    std::vector<std::string> lines;
    for (std::string& line : engine::Split(*file, "\n"))
        if (line.starts_with('\t'))
            lines.push_back(std::move(line));
    return lines;
}

static std::vector<const engine::Member*> Columns(const DataRow& row) {
    std::vector<const engine::Member*> columns;
    row.GetType().EachValue([&](const auto& member, const auto&) { columns.push_back(&member); });
    return columns;
}

// Strips every quote at the ends, and the '\r' that a file with Windows line ends leaves in the
// last cell. Quotes inside the cell stay.
static std::string Unquoted(std::string_view cell) {
    while (cell.starts_with('"'))
        cell.remove_prefix(1);
    while (cell.ends_with('"') || cell.ends_with('\r'))
        cell.remove_suffix(1);
    return std::string(cell);
}

bool DataRow::ParseDataRow(std::string_view text) {
    auto cells = engine::Split(text, "\t");
    // Cell 0 is what stands before the leading tab. In "\t3\tred" the first column therefore gets
    // "3" and the second "red".
    std::size_t number = 1;
    for (const auto* column : Columns(*this)) {
        std::string cell = number < cells.size() ? Unquoted(cells[number]) : "";
        // The check sees the number before it is raised. Cells beyond the last column are ignored,
        // while a failure leaves the earlier fields already set.
        if (number++ >= cells.size() || !engine::SetField(*this, column->name, Any(cell))) {
            Log::Error(Format("the table row {0} has a bad {1}", std::string(text),
                              std::string(column->name)));
            return false;
        }
    }
    return true;
}

// Numbers of 7 bits, the lowest first; texts after their length.
class PackedRow {
public:
    explicit PackedRow(std::string_view bytes) : bytes_(bytes) {}

    std::string_view Take(std::size_t length) {
        // Each read passes through here, so a row can't run past its end; the Error is caught in
        // ParseDataRow.
        if (length > bytes_.size())
            throw Error("it is cut short");
        auto taken = bytes_.substr(0, length);
        bytes_.remove_prefix(length);
        return taken;
    }
    std::uint32_t Number() {
        std::uint32_t number = 0;
        // The high bit says that another byte follows: 0xAC 0x02 gives 44 + (2 << 7) = 300. Five
        // bytes are enough for 32 bits.
        for (int shift = 0; shift < 35; shift += 7) {
            auto byte = std::uint8_t(Take(1)[0]);
            number |= std::uint32_t(byte & 0x7f) << shift;
            if (byte < 0x80)
                return number;
        }
        throw Error("a number is too long");
    }
    float Fraction() {
        float value;
        std::memcpy(&value, Take(4).data(), 4);
        return value;
    }
    Any Value(const engine::ValueType& type) {
        if (&type == &engine::ValueTypeOf<int>())
            return int(Number());
        if (&type == &engine::ValueTypeOf<bool>())
            return Take(1)[0] != 0;
        if (&type == &engine::ValueTypeOf<float>())
            return Fraction();
        if (&type == &engine::ValueTypeOf<Vector3>()) {
            // The packed order is x, y, z, and every call to Fraction moves on by four bytes, so
            // these reads can't be rearranged.
            float x = Fraction(), y = Fraction();
            return Vector3{x, y, Fraction()};
        }
        return std::string(Take(Number()));
    }

private:
    std::string_view bytes_;
};

bool DataRow::ParseDataRow(std::string_view bytes, std::size_t startIndex, std::size_t length) {
    try {
        // substr throws for a start beyond the end, hence the min; a length that is too great is
        // simply cut.
        PackedRow row(bytes.substr(std::min(startIndex, bytes.size()), length));
        for (const auto* column : Columns(*this))
            engine::SetField(*this, column->name, row.Value(*column->value));
        return true;
    } catch (const std::exception& error) {
        Log::Error(std::string("a packed table row can't be read: ") + error.what());
        return false;
    }
}
