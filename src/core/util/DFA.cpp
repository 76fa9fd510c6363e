/*
 * Keeps words as paths from a shared root, one UTF-16 unit per node, so words with the same
 * beginning share nodes. createTree() adds the paths and flags their last nodes, and searchWord()
 * follows them from each place in a text.
 */
#include "core/util/DFA.h"

namespace brask {

PerWorld<DFA::Node> DFA::rootNode;

DFA::Node* DFA::findNode(const Node& node, char16_t c) {
    for (const auto& child : node.nodes)
        if (child->c == c)
            return child.get();
    return nullptr;
}

void DFA::createTree(const std::vector<std::string>& arr) {
    for (const std::string& word : arr) {
        Node* node = &*rootNode;
        for (char16_t c : engine::ToUtf16(word)) {
            Node* child = findNode(*node, c);
            if (!child) {
                node->nodes.push_back(std::make_unique<Node>());
                child = node->nodes.back().get();
                child->c = c;
            }
            node = child;
        }
        // An empty word never leaves the root, which stands for no character, so it is passed
        // over.
        if (node != &*rootNode)
            node->flag = true;
    }
}

std::vector<std::string> DFA::searchWord(const std::string& content) {
    std::vector<std::string> found;
    std::u16string text = engine::ToUtf16(content);
    for (std::size_t start = 0; start < text.size(); ++start) {
        const Node* node = &*rootNode;
        for (std::size_t end = start; end < text.size(); ++end) {
            node = findNode(*node, text[end]);
            if (!node)
                break;
            // Stops at the shortest: with "ab" and "abc" listed, "xabc" gives "ab". The search
            // then goes on one unit later, so words that overlap are found as well.
            if (node->flag) {
                found.push_back(engine::FromUtf16({text.data() + start, end - start + 1}));
                break;
            }
        }
    }
    return found;
}

} // namespace brask
