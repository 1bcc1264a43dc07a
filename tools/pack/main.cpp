#include <iostream>

#include "tools/pack/Catalogue.h"
#include "tools/pack/Packer.h"

/// pack CONTENT OUT: packs the content folder; see Packer.h. With a fault it says which and ends with 1.
/// pack --find WORD FILE.png: shows which pictures and sounds there are of that name.
int main(int count, char** arguments) {
    if (count == 4 && std::string(arguments[1]) == "--find") return Pack::Find(arguments[2], arguments[3]), 0;
    if (count != 3) {
        std::cerr << "pack CONTENT OUT\n";
        return 2;
    }
    auto faults = Pack::PackContent(arguments[1], arguments[2]);
    std::cerr << faults;
    return faults.empty() ? 0 : 1;
}
