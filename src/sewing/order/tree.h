// The tree in which PlotOptimizer notes its walk over one group of connected segments, and from which it
// reads the order of sewing.
#pragma once

#include <set>
#include <string>
#include <vector>

namespace sewingOrder {

struct TreeNode {
    static constexpr int none = -1;
    enum LinkType : char {
        plain = '_',
        cross = 'x',
        loop = 'L',
        multi = 'M',
        embedded = 'E',
        terminal = 'T'
    };
    struct Link {
        LinkType type;
        int node;
    };

    int pointID = none;
    int upLink = none;
    std::vector<Link> downLinks = {};  // loops first
    /// The end at which the segment from the parent arrives here. 0 once it has its place in the order.
    int pathIndex = 0;

    int linkCount() const { return static_cast<int>(downLinks.size()) + (upLink == none ? 0 : 1); }
    int nonLoopDownLinkCount() const;
    bool nodeIsTerminal() const;
    void removeDownLink(int node);
    /// A loop link stays one.
    void changeDownlinkType(int node, LinkType type);
};

class tree {
  public:
    /// Returns the new node. The first one has no parent.
    int addLinkedChild(int parent, int point, int pathIndex);

    /// Joins nodes that stand at the same point, so that the sewing need not jump between them.
    void closeLoops();
    /// Has the sewing leave the branches that lead nowhere for last.
    void flagTerminalBranches();
    /// Appends every segment once, negative when it is sewn backwards. That uses the tree up.
    void makeOrderedPlotList(std::vector<int>& optPath);

    /// Into the debug log.
    void listTree(const std::vector<std::string>& pointNames) const;

  private:
    struct Branch {
        int top, below, leaf;
    };
    int count() const { return static_cast<int>(nodes.size()); }
    Branch climbBranch(int node) const;
    void markBranch(int node, TreeNode::LinkType type);
    void addCrossLinks(int a, int b);
    std::vector<int> terminalNodes() const;
    void optimizeLoops();
    void closeMultiNodes();
    void linkTerminalsToEmbeddedNodes();
    void walkPath(int start, std::set<int>& terminals, std::vector<int>& optPath);

    std::vector<TreeNode> nodes;
};

}  // namespace sewingOrder
