using Kr.UI;
using static Kr.UI.KrSprite;

namespace Kr;

public sealed partial class KrAchievementManager
{
    /// <summary>All levels of an achievement share one picture; what has none of its own shows the general one.</summary>
    public static Sprite? SpriteForAchievement(KrAchievements id, int level)
    {
        if (id == KrAchievements.OnlyTavrelWalksOnWater) return KrUIManager.GetIcon(x88_Achievement_OnlyJesusWalksOnWater);
        return KrUIManager.GetIcon(
            Enum.TryParse($"x88_Achievement_{id}", out KrSprite found) ? found : x88_Achievement_AllAchievementsUnlocked);
    }

    /// <summary>The plate behind it grows more precious with the levels.</summary>
    public static Sprite? BackgroundForAchievement(KrAchievements id, int level)
    {
        bool hasLevels = Find(id) is not { levels: 1 };
        return KrUIManager.GetIcon(level switch
        {
            1 when hasLevels => x128_Achievement_Background_01,
            2 when hasLevels => x128_Achievement_Background_02,
            3 when hasLevels => x128_Achievement_Background_03,
            _ => x128_Achievement_Background_04,
        });
    }
}
