// Files the photos of the catalog into a tree by a mask such as "<Make>\<YYYY>": each "\" begins a level.
#pragma once

#include "apps/galvina/catalog/catalog.h"

#include <map>
#include <optional>

namespace galvina {

struct VirtualNode {
    QString text;
    // Selects the node's photos among those of its parent. Different values can give one text ("99" for the years 1899
    // and 1999), so there may be several.
    Alternatives condition;
    std::map<QString, std::unique_ptr<VirtualNode>> children; // by their text in small letters

    std::vector<const VirtualNode*> sortedChildren() const; // by the user's alphabet
};

struct VirtualTree {
    VirtualNode root;
    int badDates = 0; // photos whose date could not be read; each is filed with the date of the one before
};

// `goOn` is asked before each photo. Nothing = the catalog could not be read.
std::optional<VirtualTree> Build_VirtualNodesTree(const Catalog& catalog, const QString& mask,
                                                  const std::function<bool(const QString& path)>& goOn);

// The photos of the last node of a branch, which begins at the top.
std::optional<QStringList> photosOf(const Catalog& catalog, const std::vector<const VirtualNode*>& branch);

} // namespace galvina
