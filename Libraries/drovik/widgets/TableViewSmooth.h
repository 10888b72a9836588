#pragma once

#include "drovik/widgets/ScrollViewSmooth.h"
#include "engine/widgets/TableView.h"

namespace drovik {

/// A list of any length that glides like `ScrollViewSmooth`.
using TableViewSmooth = engine::TableViewOf<ScrollViewSmooth>;
using TableViewDataSourceSmooth = TableViewSmooth::DataSource;
using TableViewDelegateSmooth = TableViewSmooth::Delegate;

}  // namespace drovik
