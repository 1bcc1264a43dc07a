#pragma once
#include "games/towerdefense/items/ItemController.h"

/// What each thing does to mowers.
namespace Kelvex::Games::TowerDefense {

/// Knocks a mower back.
class BallItem : public ItemController {
protected:
    void ApplyEffect(MowerController& mower) override;
    void OnDropped() override;

private:
    Routine Hit(Ref<MowerController> mower);
    void OnApplyEffect(const Ref<MowerController>& mower);

    float m_MowerEnergyDamage = 5;
    /// In lanes.
    float m_XOffset = -1;
    DESCRIBE(BallItem, (ItemController), m_MowerEnergyDamage, m_XOffset)
};

/// Toss a mower over the fence to the next player.
class BuildingBlocksItem : public ItemController {
protected:
    void ApplyEffect(MowerController& mower) override;
    void OnDropped() override;

private:
    Routine Toss(Ref<MowerController> mower);
    void OnApplyEffect(MowerController& mower);

    AssetRef<Sprite> m_DropedSprite;
    /// How far along the lanes it flies, in lanes.
    float m_XOffset = -2;
    /// What a finger finds, and what mowers meet.
    Ref<Collider> dragCollider, dropCollider;
    DESCRIBE(BuildingBlocksItem, (ItemController), m_DropedSprite, m_XOffset, dragCollider, dropCollider)
};

/// Finishes a mower off.
class GardenGnomeItem : public ItemController {
protected:
    void ApplyEffect(MowerController& mower) override;

private:
    Routine Hit(Ref<MowerController> mower);
    DESCRIBE(GardenGnomeItem, (ItemController))
};

/// Holds mowers for a while, each only once, and goes when the last one is free.
class HoopItem : public ItemController {
protected:
    void ApplyEffect(MowerController& mower) override;

private:
    Routine Hold(Ref<MowerController> mower);
    void OnApplyEffect(const Ref<MowerController>& mower);

    float m_TimeInHoop = 3;
    int _waitedFor = 0;
    DESCRIBE(HoopItem, (ItemController), m_TimeInHoop)
};

/// Changes the pace of mowers that drive through it.
class SandSpitItem : public ItemController {
protected:
    void ApplyEffect(MowerController& mower) override;
    void OnDropped() override;

private:
    Routine Slow(Ref<MowerController> mower);
    void OnApplyEffect(MowerController& mower);
    bool IsIn(const MowerController& mower) const;

    /// Of the time that the lane takes.
    float m_SpeedModifier = 0.5f;
    AssetRef<Sprite> m_DropedSprite;
    DESCRIBE(SandSpitItem, (ItemController), m_SpeedModifier, m_DropedSprite)
};

/// Makes a mower use more fuel for the rest of its life.
class WaterPistolItem : public ItemController {
protected:
    void ApplyEffect(MowerController& mower) override;

private:
    float m_FuelConsumptionTimeMultiplier = 0.5f;
    DESCRIBE(WaterPistolItem, (ItemController), m_FuelConsumptionTimeMultiplier)
};

}
