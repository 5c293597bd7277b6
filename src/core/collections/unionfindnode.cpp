/*
 * Keeps each set as a tree of parent pointers whose root points at itself and carries the set's
 * weight.
 */
#include "core/collections/unionfindnode.h"

#include <utility>

namespace corvantis {

UnionFindNode& UnionFindNode::Find() {
  UnionFindNode* root = this;
  while (root->_parent != root) root = root->_parent;
  // A second walk hangs the nodes passed directly below the root. The exchange yields the old
  // parent before overwriting it.
  for (UnionFindNode* node = this; node != root;) node = std::exchange(node->_parent, root);
  return *root;
}

bool UnionFindNode::Union(UnionFindNode& other) {
  UnionFindNode* root = &Find();
  UnionFindNode* joined = &other.Find();
  if (root == joined) return false;
  // The lower tree goes below the higher one, so height grows only when ranks are equal.
  if (root->_rank < joined->_rank) std::swap(root, joined);
  joined->_parent = root;
  root->_weight += joined->_weight;
  if (root->_rank == joined->_rank) ++root->_rank;
  return true;
}

}  // namespace corvantis
