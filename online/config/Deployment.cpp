/*
 * Holds the single Deployment, built on first use.
 */
#include "online/config/Deployment.h"

namespace Kelvex {

const Deployment& Deployment::Current() {
    static const Deployment deployment;
    return deployment;
}

}
