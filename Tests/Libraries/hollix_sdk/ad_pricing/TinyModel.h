#pragma once

#include <cmath>
#include <string>
#include <vector>

#include "base/Texts.h"

/// A model that goes by the floor alone, and answers these chances for the positions from 0 on. With one class it gives
/// one value a row.
inline std::string tinyModel(const std::vector<double>& chances, int classes = 2) {
    const int leaves = int(chances.size()), nodes = 2 * leaves - 1;
    const auto column = [&](auto ofNode) {
        std::string list;
        for (int node = 0; node < nodes; ++node) list += (node ? "," : "[") + ofNode(node);
        return list + "]";
    };
    const auto all = [&](const char* value) { return column([=](int) { return std::string(value); }); };
    // A chain: node 2i asks whether the floor is at most i, and has that one's leaf on its left.
    const auto isLeaf = [&](int node) { return node % 2 == 1 || node == nodes - 1; };
    const auto child = [&](int side) {
        return column([&](int node) { return std::to_string(isLeaf(node) ? -1 : node + side); });
    };
    const std::string parents = column([](int node) { return std::to_string(node ? (node - 1) / 2 * 2 : INT32_MAX); });
    const std::string values = column([&](int node) {
        const double chance = chances[node / 2],
                     value = isLeaf(node) ? std::log(chance / (1 - chance)) : node / 2 + 0.5;
        return std::isnan(value) ? "NaN" : base::format("%E", value);
    });
    const std::string tree =
        R"({"id": 0, "categories": [], "categories_nodes": [], "categories_segments": [], "categories_sizes": [])"
        R"(, "base_weights": )" +
        all("0.0") + R"(, "loss_changes": )" + all("0.0") + R"(, "sum_hessian": )" + all("1.0") +
        R"(, "default_left": )" + all("1") + R"(, "split_indices": )" + all("10") + R"(, "split_type": )" + all("0") +
        R"(, "left_children": )" + child(1) + R"(, "right_children": )" + child(2) + R"(, "parents": )" + parents +
        R"(, "split_conditions": )" + values +
        base::format(
            R"(, "tree_param": {"num_deleted": "0", "num_feature": "11", "num_nodes": "%d", "size_leaf_vector": "0"}})",
            nodes);
    return base::format(
        R"({"version": [1, 7, 4], "learner": {"attributes": {}, "feature_names": [], "feature_types": [],
        "learner_model_param": {"base_score": "5E-1", "num_class": "%d", "num_feature": "11", "num_target": "1"},
        "objective": {"name": "multi:softprob", "softmax_multiclass_param": {"num_class": "%d"}},
        "gradient_booster": {"name": "gbtree", "model": {"tree_info": [%d], "iteration_indptr": [0, 1], "trees": [%s],
            "gbtree_model_param": {"num_parallel_tree": "1", "num_trees": "1", "size_leaf_vector": "0"}}}}})",
        classes, classes, classes - 1, tree.c_str());
}
