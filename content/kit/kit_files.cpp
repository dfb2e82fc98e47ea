#include "content/kit/kit_files.h"

#include "content/cities/plan.h"
#include "content/kit/diagrams.h"
#include "content/kit/photographs.h"

namespace content {

tarmavox::Bytes MakeTilesDatabase() {
    auto const set = Diagrams();
    PhotographCity(*set);
    return set->MakeDatabase();
}

tarmavox::Bytes MakeBlankCity() {
    return CityPlan("", 0).Build();
}

}  // namespace content
