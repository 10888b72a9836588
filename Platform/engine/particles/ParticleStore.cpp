#include "engine/particles/ParticleStore.h"

namespace engine {

template <class Visitor>
void ParticleStore::forEachColumn(Visitor visit) {
    for (Column* column :
         {&x, &y, &startX, &startY, &size, &sizeGain, &rotation, &rotationGain, &timeToLive, &velocityX, &velocityY,
          &radialAccel, &tangentialAccel, &angle, &angleGain, &radius, &radiusGain})
        visit(*column);
    for (Column& column : color) visit(column);
    for (Column& column : colorGain) visit(column);
    for (const auto& attached : _attached) std::visit([&](auto* column) { visit(*column); }, attached);
}

void ParticleStore::attach(std::variant<Column*, std::vector<int>*> column) {
    _attached.push_back(column);
    resize(getCapacity());
}

void ParticleStore::resize(size_t capacity) {
    forEachColumn([capacity](auto& column) { column.resize(capacity); });
}

void ParticleStore::copy(size_t to, size_t from) {
    forEachColumn([to, from](auto& column) { column[to] = column[from]; });
}

}  // namespace engine
