// SavedEntries: a library's entries for the saved records of a component. The records keep what no library knows of.
#pragma once

#include "proto/records/PersonList.h"

#include <algorithm>

template <class Saved>
class SavedEntries {
public:
    using Entry = Shared<AnimatorEditor::PersonList>;
    using Entries = std::shared_ptr<std::vector<Entry>>;

    const Entries& All() const { return entries_; }

    // void read(const Saved& record, PersonList& entry)
    template <class F>
    void Read(const List<Shared<Saved>>& records, F read) {
        entries_ = std::make_shared<std::vector<Entry>>();
        records_.clear();
        for (const auto& record : records)
            if (record) {
                auto entry = entries_->emplace_back(Create<AnimatorEditor::PersonList>());
                read(*record, *entry);
                records_.push_back({entry, record});
            }
    }
    // void write(const PersonList& entry, Saved& record)
    template <class F>
    List<Shared<Saved>> Write(F write) {
        auto before = std::exchange(records_, {});
        auto records = List<Shared<Saved>>::Empty();
        for (const Entry& entry : *entries_) {
            auto known = std::ranges::find(before, entry, &Pair::first);
            records.push_back(known == before.end() ? Create<Saved>() : known->second);
            write(*entry, *records.back());
            records_.push_back({entry, records.back()});
        }
        return records;
    }

private:
    using Pair = std::pair<Entry, Shared<Saved>>;
    Entries entries_ = std::make_shared<std::vector<Entry>>();
    std::vector<Pair> records_;
};
