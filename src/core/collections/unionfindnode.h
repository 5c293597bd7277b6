// A member of one of several sets that only ever join, such as groups of connected roads.
#pragma once

namespace corvantis {

// Nodes point at each other, so keep them where they don't move: in a std::deque.
class UnionFindNode {
 public:
  explicit UnionFindNode(float weight) : _weight(weight) {}
  UnionFindNode(const UnionFindNode&) = delete;
  UnionFindNode& operator=(const UnionFindNode&) = delete;

  // The node that stands for the whole set.
  UnionFindNode& Find();
  // Joins the two sets; false when they are one already.
  bool Union(UnionFindNode& other);
  bool IsUnionedWith(UnionFindNode& other) { return &Find() == &other.Find(); }
  // The sum over the set, at the node that stands for it; elsewhere it means nothing.
  float Weight() const { return _weight; }

 private:
  UnionFindNode* _parent = this;
  unsigned _rank = 0;  // no tree below this node is higher
  float _weight;
};

}  // namespace corvantis
