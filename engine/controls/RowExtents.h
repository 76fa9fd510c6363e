// RowExtents: where each of many rows begins, when every one may have a size of its own. Finding a
// row and changing its size take as long with 10,000 rows as with 100.
#pragma once

#include <vector>

namespace engine {

class RowExtents {
public:
    // New rows are `usual` large until Set.
    void Resize(int count, double usual);
    void Insert(int row, int count, double usual); // before this one
    int Count() const { return int(sizes_.size()); }

    double Size(int row) const { return sizes_[row]; }
    void Set(int row, double size);

    double Start(int row) const;  // Start(Count()) is where the last one ends
    int Find(double place) const; // the row there; the first or last one for a place outside

private:
    std::vector<double> sizes_;
    std::vector<double> sums_; // a Fenwick tree: sums_[i] adds up the (i & -i) rows before i
};

} // namespace engine
