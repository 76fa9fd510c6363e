// TableReader: turns the tables of a document into rows, and remembers what is wrong with it.
#pragma once

#include <list>

class TableReader {
public:
    explicit TableReader(const Json& document) : document_(document) {}

    // A table that must be there, though it may be null, and one that may be missing.
    enum class Presence { Required, Optional };
    static constexpr Presence Optional = Presence::Optional;

    std::span<const Json> Table(const char* table, Presence presence = Presence::Required) {
        const Json& rows = document_[table];
        if (!(rows.IsArray() || rows.IsNull()) ||
            (presence == Presence::Required && !document_.Has(table)))
            Fail(table, "is missing");
        else if (document_.Has(table) && rows.IsNull())
            Log::Warning(std::string("the table ") + table + " is null");
        if (std::ranges::all_of(rows.Items(), &Json::IsObject))
            return rows.Items();
        // One slip of the pen keeps nobody from playing.
        Log::Error(std::string("the table ") + table +
                   " has rows that are none; they are left out");
        auto& good = mended_.emplace_back();
        std::ranges::copy_if(rows.Items(), std::back_inserter(good), &Json::IsObject);
        return good;
    }

    template <class R>
    void Read(const char* table, List<Shared<R>>& rows, Presence presence = Presence::Required) {
        for (const Json& row : Table(table, presence))
            rows.push_back(Row<R>(row));
    }

    // By a field of the rows, which must be different in each.
    template <class R>
    void Read(const char* table, Map<std::string, Shared<R>>& rows, Text R::* key,
              Presence presence = Presence::Required) {
        for (const Json& json : Table(table, presence))
            if (auto row = Row<R>(json); !rows.emplace((*row).*key, row).second)
                Fail(table, "has the key \"" + (*row).*key + "\" twice");
    }

    // The same where a later row takes the place of an earlier one; the table may be missing.
    template <class R>
    void ReadLatest(const char* table, Map<std::string, Shared<R>>& rows, Text R::* key) {
        for (const Json& json : Table(table, Optional)) {
            auto row = Row<R>(json);
            rows[(*row).*key] = row;
        }
    }

    template <class R>
    void Read(const char* table, Map<std::string, List<Shared<R>>>& groups, Text R::* key,
              Presence presence = Presence::Required) {
        for (const Json& json : Table(table, presence)) {
            auto row = Row<R>(json);
            groups[(*row).*key].push_back(row);
        }
    }

    void Fail(const char* table, const std::string& problem) {
        if (problem_.empty())
            problem_ = Format("the table {0} {1}", table, problem);
    }
    Result<void> Finish() const {
        return problem_.empty() ? Result<void>() : engine::Failure(problem_);
    }

private:
    template <class R>
    static Shared<R> Row(const Json& json) {
        auto row = Create<R>();
        engine::FromJson(*row, json);
        return row;
    }

    const Json& document_;
    std::list<std::vector<Json>> mended_; // tables without their bad rows
    std::string problem_;
};
