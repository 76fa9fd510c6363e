// Crawler: taps all it finds, each thing once, and goes on from wherever that leads. What came of each tap is in taps.txt
// beside the pictures: pages that open, errors, and NOTHING, for which what only moves in the world behind them counts, too.
//
//   Crawler(tour, [&] { SignInAsJuno(tour); }).Crawl(300);
#pragma once

#include "tour/Tour.h"

#include <fstream>
#include <map>
#include <set>

class Crawler {
public:
    Crawler(Tour& tour, std::function<void()> start); // from anywhere
    ~Crawler();

    void Crawl(double seconds); // at most
    // Goes back from each page at once, or some pages later: that has to end where it began.
    void CrawlBack(double seconds);

private:
    struct Target {
        Ref<Node> node;
        std::string page;
        std::string path; // rows of a list have the same one
        std::string name; // the path and what it says
    };
    static Target Describe(Node& node);
    static std::vector<Target> Targets();
    bool IsNew(const Target& target) const;
    bool LeadsOn(const Target& target); // to pages with something new
    Target Next();
    bool Tap(const Target& target); // false: nothing
    void TapAll(const std::function<bool()>& goesOn);
    void ComeBack(const std::set<std::string>& above, const std::function<bool()>& goesOn);
    void Begin(double seconds, const std::function<void(const std::function<bool()>&)>& go);
    void Note(const std::string& what, std::string_view picture = "");

    Tour& tour_;
    std::function<void()> start_;
    std::ofstream list_;
    int sink_;
    std::map<std::string, int> taps_;                           // by name, and by path
    std::map<std::string, std::map<std::string, Target>> seen_; // by page and name
    std::map<std::string, std::set<std::string>> leads_;        // by name: to pages
};
