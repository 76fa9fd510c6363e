// DFA: a tree of listed words, which finds them in a text. It compares UTF-16 units exactly.
#pragma once

#include <memory>

namespace brask {

class DFA {
public:
    // Adds to the words that are there.
    static void createTree(const std::vector<std::string>& arr);
    // From every place in the text the shortest word that begins there, in order.
    static std::vector<std::string> searchWord(const std::string& content);

private:
    struct Node {
        char16_t c = 0;
        bool flag = false; // a word ends here
        std::vector<std::unique_ptr<Node>> nodes;
    };
    static Node* findNode(const Node& node, char16_t c);
    static PerWorld<Node> rootNode;
};

} // namespace brask
