#pragma once

#include <string>
#include <vector>

#include "base/Ref.h"
#include "json/Value.h"

namespace ad::event {

class AdWorthEvent;

/// Something that holds or doesn't, for the event that is looked at. Some change stored worth when they are asked.
class AWECondition : public base::Ref {
public:
    virtual bool getResult(const AdWorthEvent* event) = 0;
};

/// An object of conditions. A member "or", or one that begins with "and", is such an object again. They are asked in
/// the byte order of their names, until one decides.
class AWECombinedCondition : public AWECondition {
public:
    static base::RefPtr<AWECombinedCondition> create(const std::string& name, const json::Object& members);
    /// All of what stands under this key must hold. Null when nothing does.
    static base::RefPtr<AWECombinedCondition> ofMember(std::string_view key, const json::Object& object);

    bool getResult(const AdWorthEvent* event) override;

private:
    void _init(const std::string& name, const json::Object& members);

    bool _needsAll = true;
    std::vector<base::RefPtr<AWECondition>> _children;
};

enum class AWERelationalOprType : int { EQ, NE, GT, GE, LT, LE };

/// A leaf's "relp".
struct AWERelationalOperator {
    template <class Number>
    bool holds(Number figure, std::type_identity_t<Number> value) const {
        switch (type) {
            case AWERelationalOprType::EQ:
                return figure == value;
            case AWERelationalOprType::NE:
                return figure != value;
            case AWERelationalOprType::GT:
                return figure > value;
            case AWERelationalOprType::GE:
                return figure >= value;
            case AWERelationalOprType::LT:
                return figure < value;
            case AWERelationalOprType::LE:
                return figure <= value;
        }
        return false;
    }

    AWERelationalOprType type = AWERelationalOprType::EQ;
};

/// A leaf. By itself it never holds.
class AWESingleCondition : public AWECondition {
public:
    /// A type that isn't known is reported, and never holds.
    static base::RefPtr<AWESingleCondition> create(const std::string& type, const json::Object& parameters);
    /// With a mistake it stays as it is.
    static void _initOperator(AWERelationalOperator& relation, const json::Object& parameters);

    bool getResult(const AdWorthEvent* event) override { return false; }
};

}  // namespace ad::event
