/*
 * Holds segments as a tree, in which a node stands for the segment between itself and its parent,
 * and lists them in runs with few jumps. closeLoops ties leaves to other nodes at the same point
 * by cross links, which let a run pass on without sewing. flagTerminalBranches then marks the
 * branches that lead nowhere else, and makeOrderedPlotList walks the links in the order these
 * marks have given them. The walk cuts what it takes, so it comes last and works once for each
 * tree.
 */
#include "sewing/order/tree.h"

#include "core/program/Debug.h"
#include "core/text/numbers.h"

#include <algorithm>
#include <deque>
#include <map>
#include <utility>

namespace sewingOrder {

int TreeNode::nonLoopDownLinkCount() const {
    return static_cast<int>(std::ssize(downLinks) - std::ranges::count(downLinks, loop, &Link::type));
}

// Loop, cross and terminal links do not count as a way onward, so a leaf that has been
// cross-linked is terminal too.
bool TreeNode::nodeIsTerminal() const {
    return std::ranges::none_of(downLinks, [](const Link& link) {
        return link.type == plain || link.type == multi || link.type == embedded;
    });
}

void TreeNode::removeDownLink(int node) {
    const auto link = std::ranges::find(downLinks, node, &Link::node);
    if (link != downLinks.end()) downLinks.erase(link);
}

// The order of the links is the order of the walk, which takes the first. Loops go to the front,
// as they lead back to their fork; other marked links go to the back. With plain links to 4 and 7,
// marking 4 as terminal puts 7 first. A loop keeps its type for good, and multi or embedded is not
// lowered to terminal.
void TreeNode::changeDownlinkType(int node, LinkType type) {
    const auto link = std::ranges::find(downLinks, node, &Link::node);
    if (link == downLinks.end() || link->type == loop) return;
    if (type == terminal && (link->type == multi || link->type == embedded)) return;
    downLinks.erase(link);
    downLinks.insert(type == loop ? downLinks.begin() : downLinks.end(), {type, node});
}

// The parent must be in the tree already. Its link is written with count(), the index that the new
// node gets in the next statement.
int tree::addLinkedChild(int parent, int point, int pathIndex) {
    if (parent != TreeNode::none) nodes[parent].downLinks.push_back({TreeNode::plain, count()});
    nodes.push_back({.pointID = point, .upLink = parent, .pathIndex = pathIndex});
    return count() - 1;
}

/// Up to the next fork.
tree::Branch tree::climbBranch(int node) const {
    // From leaf 5 under 4 under fork 3, top becomes 3 and below becomes 4. For a root nothing is
    // climbed and top equals below, so that marking finds no link and does nothing.
    Branch branch{node, node, node};
    while (nodes[branch.top].upLink != TreeNode::none && nodes[branch.top].nonLoopDownLinkCount() < 2)
        branch.below = std::exchange(branch.top, nodes[branch.top].upLink);
    return branch;
}

// The mark goes on the fork's own link, since that is where the walk chooses.
void tree::markBranch(int node, TreeNode::LinkType type) {
    const Branch branch = climbBranch(node);
    nodes[branch.top].changeDownlinkType(branch.below, type);
}

// Entered on both sides, so whoever cuts it must do so on both. It joins nodes at one point and
// carries no segment.
void tree::addCrossLinks(int a, int b) {
    nodes[a].downLinks.push_back({TreeNode::cross, b});
    nodes[b].downLinks.push_back({TreeNode::cross, a});
}

std::vector<int> tree::terminalNodes() const {
    std::vector<int> terminals;
    for (int node = 0; node < count(); ++node)
        if (nodes[node].linkCount() == 1) terminals.push_back(node);
    return terminals;
}

void tree::closeLoops() {
    optimizeLoops();
    // A loop that is closed no longer counts as a fork, which can make a larger one possible.
    for (std::vector<int> before; std::exchange(before, terminalNodes()) != before;)
        optimizeLoops();
    // A cross link gives a leaf a second link, so the later steps pass over it. Pairs within one
    // fork are therefore made first, then pairs across the tree, and what is left looks for a node
    // further inside.
    closeMultiNodes();
    linkTerminalsToEmbeddedNodes();
}

/// Two leaves at one point that hang from the same fork are a loop.
void tree::optimizeLoops() {
    std::vector<std::vector<int>> leafPoints;  // in the order in which the points have got their first leaf
    std::map<int, std::size_t> places;
    for (int node = 0; node < count(); ++node) {
        if (!nodes[node].downLinks.empty()) continue;
        const auto [place, isNew] = places.emplace(nodes[node].pointID, leafPoints.size());
        if (isNew) leafPoints.emplace_back();
        leafPoints[place->second].push_back(node);
    }
    for (const std::vector<int>& leaves : leafPoints) {
        // Holds, for each fork, the leaf that still waits for a partner. The entry is erased once
        // a pair is made, so of three leaves at one point and fork two form a loop and the third
        // waits on.
        std::map<int, Branch> loopPairs;
        for (const int leaf : leaves) {
            // Climbed afresh for each leaf, because a loop closed a moment ago may have stopped
            // its fork from counting as one.
            const Branch branch = climbBranch(leaf);
            const auto [first, isNew] = loopPairs.emplace(branch.top, branch);
            if (isNew) continue;
            nodes[branch.top].changeDownlinkType(first->second.below, TreeNode::loop);
            nodes[branch.top].changeDownlinkType(branch.below, TreeNode::loop);
            addCrossLinks(leaf, first->second.leaf);
            loopPairs.erase(first);
        }
    }
}

// Pairs leaves by their point alone, whichever fork they hang from. An odd one out stays in
// waiting and keeps its single link.
void tree::closeMultiNodes() {
    std::map<int, int> waiting;
    for (int node = 0; node < count(); ++node) {
        if (nodes[node].linkCount() != 1) continue;
        const auto [other, isNew] = waiting.emplace(nodes[node].pointID, node);
        if (isNew) continue;
        addCrossLinks(node, other->second);
        markBranch(node, TreeNode::multi);
        markBranch(other->second, TreeNode::multi);
        waiting.erase(other);
    }
}

void tree::linkTerminalsToEmbeddedNodes() {
    std::map<int, std::deque<int>> embedded;
    // A node with three links, for example, has four after a leaf is tied to it, and then each way
    // in has a way out. Each such node is used once.
    for (int node = 0; node < count(); ++node)
        if (const int links = nodes[node].linkCount(); links > 2 && links % 2 == 1)
            embedded[nodes[node].pointID].push_back(node);
    for (int node = 0; node < count(); ++node) {
        const auto there = embedded.find(nodes[node].pointID);
        if (nodes[node].linkCount() != 1 || there == embedded.end() || there->second.empty()) continue;
        addCrossLinks(node, there->second.front());
        there->second.pop_front();
        markBranch(node, TreeNode::embedded);
    }
}

void tree::flagTerminalBranches() {
    for (int node = 0; node < count(); ++node) {
        if (!nodes[node].nodeIsTerminal()) continue;
        for (int child = node; nodes[child].upLink != TreeNode::none; child = nodes[child].upLink) {
            TreeNode& parent = nodes[nodes[child].upLink];
            // Used unchecked: addLinkedChild enters both directions, and changing a type moves the
            // link but does not drop it. It holds only before the walk has cut anything.
            const auto link = std::ranges::find(parent.downLinks, child, &TreeNode::Link::node);
            if (link->type == TreeNode::plain) parent.changeDownlinkType(child, TreeNode::terminal);
            // At a fork another branch may still lead on, so the marking ends there.
            if (parent.nonLoopDownLinkCount() >= 2) break;
        }
    }
}

void tree::makeOrderedPlotList(std::vector<int>& optPath) {
    const std::vector<int> first = terminalNodes();
    std::set<int> terminals(first.begin(), first.end());
    for (int node = 0; node < count();) {
        // Runs start at ends as long as there are any, the lowest node first, and each walk
        // updates the set. What then remains are closed rings, which can start anywhere. A node is
        // passed only when it has no links left, so no segment is forgotten.
        if (!terminals.empty()) {
            walkPath(*terminals.begin(), terminals, optPath);
        } else if (nodes[node].linkCount() > 0) {
            walkPath(node, terminals, optPath);
        } else {
            ++node;
        }
    }
}

/// One run without a jump. It cuts every link that it takes.
void tree::walkPath(int start, std::set<int>& terminals, std::vector<int>& optPath) {
    // Segment 7 is listed as 7 when sewn from child to parent and as -7 the other way. Its index
    // is set to 0 as it is listed, and a node whose index was 0 from the start adds nothing.
    const auto sew = [&](TreeNode& child, int direction) {
        child.upLink = TreeNode::none;
        if (child.pathIndex != 0) optPath.push_back(direction * std::exchange(child.pathIndex, 0));
    };
    for (int here = start; nodes[here].linkCount() > 0;) {
        TreeNode& node = nodes[here];
        // Read before sew, which clears the up link.
        int next = node.upLink;
        // Goes up when only terminal branches are left below, since entering one would end the run
        // there. Without a parent, a terminal branch is taken after all.
        if (node.downLinks.empty() ||
            (node.downLinks[0].type == TreeNode::terminal && next != TreeNode::none)) {
            sew(node, 1);
            nodes[next].removeDownLink(here);
        } else {
            // A copy, because the link is erased from the list two lines on.
            const TreeNode::Link link = node.downLinks[0];
            next = link.node;
            node.removeDownLink(next);
            if (link.type == TreeNode::cross) {
                nodes[next].removeDownLink(here);
            } else {
                sew(nodes[next], -1);
            }
        }
        // Both ends of the cut link have lost one, so either may have become an end or ceased to
        // be one.
        for (const int changed : {here, next}) {
            terminals.erase(changed);
            if (nodes[changed].linkCount() == 1) terminals.insert(changed);
        }
        here = next;
    }
}

void tree::listTree(const std::vector<std::string>& pointNames) const {
    // Leaves before any text is put together, so the listing costs nothing in normal use.
    if (!Debug::isDebugActive()) return;
    Debug::debugPrint(
        "Node#   PointID             Uplink     Downlinks                               PathIdx");
    Debug::debugPrint(
        "======= =================== ========== ======================================= =======");
    Debug::setDebugFormat("L8,L20,L11,L40,L6");
    Debug::setDebugDelimiter("#");
    Debug::debugPrint("0#root##<_.1>#");
    // Nodes are shown from 1, since the listing gives 0 to a root line of its own. A missing
    // parent stays blank.
    const auto name = [](int node) { return node == TreeNode::none ? "" : numbers::toText(node + 1); };
    for (int i = 0; i < count(); ++i) {
        const TreeNode& node = nodes[i];
        std::string line = name(i) + '#' + pointNames[node.pointID] + '#' + name(node.upLink) + '#';
        for (const TreeNode::Link& link : node.downLinks)
            line += std::string{'<', link.type, '.'} + name(link.node) + '>';
        Debug::debugPrint(line + '#' + (node.pathIndex == 0 ? "" : numbers::toText(node.pathIndex)));
    }
}

}  // namespace sewingOrder
