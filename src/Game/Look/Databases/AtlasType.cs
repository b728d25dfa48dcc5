namespace GameCore;

/// <summary>Sprite atlases, by the names that <see cref="SpriteDatabase"/> finds them by.</summary>
public enum AtlasType
{
    UIComponentsAtlasPack1, UIComponentsAtlasPack2, UIComponentsAtlasPack3, IconMiniMapAtlas, EffectAtlas, UIComponentsAtlasPack4,
    FlameThrowerSpriteAnim, ShopSprites, ArrowsSpriteAnim, LaserTankSpriteAnim, DrillSpriteAnim, FatBombSpriteAnim, BallDroidSpriteAnim,
    BallDroidArmySpriteAnim, BunkerSpriteAnim, RocketBarrageSpriteAnim, TankFactorySpriteAnim, SwarmSpriteAnim, HeliSpriteAnim,
    MissileTowerSpriteAnim, SharedSpriteAtlas, GameSceneSpriteAtlas, MainSceneSpriteAtlas,
}
