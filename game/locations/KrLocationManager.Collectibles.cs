using System.Collections;
using Kr.Localization;
using Kr.Persistence;
using Kr.UI;
using Kr.VisualFx;

namespace Kr;

// Medals are hidden all over the map. Each shows itself when the player looks at its place from nearby.
public partial class KrLocationManager
{
    private const int ChecksPerFrame = 10, RewardForMedal = 1000, PoofSize = 40;

    /// <summary>Metres from which a medal is seen.</summary>
    private const float MedalReach = 170;

    /// <summary>The places of the medals. Saved games keep their order.</summary>
    public KrCollectible[] collectibles = [];

    /// <summary>What a medal looks like, by season.</summary>
    public Template? collectibleNormal, collectibleEaster, collectibleHalloween, collectibleChristmas;

    /// <summary>Medals turn their front to the player.</summary>
    public static bool flipCollectible = true;

    private readonly Queue<KrCollectibleItem> collectiblePool = new();
    private readonly List<KrCollectibleItem> instantiatedCollectibles = [];
    private Template? collectibleTemplate;
    private int collectiblesCheckIndex;
    private bool lastMapActive;

    private void PrepareCollectibles()
    {
        foreach (KrCollectibleItem pooled in collectiblePool)
            if (pooled) pooled.Object.Destroy();
        collectiblePool.Clear();
        instantiatedCollectibles.Clear();
        collectibleTemplate = GetSeasonalTemplate(DateTime.UtcNow);
        flipCollectible = collectibleTemplate == collectibleNormal;
    }

    /// <summary>The look of the day; both ends of a season count.</summary>
    internal Template? GetSeasonalTemplate(DateTime day)
    {
        int date = day.Month * 100 + day.Day;
        return date switch
        {
            >= 327 and <= 421 => collectibleEaster,
            >= 1026 and <= 1105 => collectibleHalloween,
            >= 1220 or <= 106 => collectibleChristmas,
            _ => collectibleNormal,
        };
    }

    private void UpdateCollectibles()
    {
        bool isMapOpen = KrAdministration.MapActive;
        if (isMapOpen && !lastMapActive) TakeBackCollectibles();
        lastMapActive = isMapOpen;
        for (int i = 0; i < ChecksPerFrame && collectibles.Length > 0; i++)
        {
            collectiblesCheckIndex = (collectiblesCheckIndex + 1) % collectibles.Length;
            CheckCollectible(collectiblesCheckIndex, isMapOpen);
        }
    }

    private void CheckCollectible(int index, bool isMapOpen)
    {
        ref KrCollectible place = ref collectibles[index];
        if (place.discovered) return;
        Vector3 way = place.position - KrCameraManager.CameraPositionBuffered;
        bool isSeen = way.LengthSquared() < MedalReach * MedalReach && Vector3.Dot(KrCameraManager.CameraForwardBuffered, way) > 0;
        if (isSeen == place.inScene) return;
        place.inScene = isSeen;
        if (isSeen)
        {
            if (!isMapOpen && collectibleTemplate is not null) instantiatedCollectibles.Add(GetCollectibleItem(place, index));
            return;
        }
        foreach (KrCollectibleItem item in instantiatedCollectibles)
        {
            if (item.ListIndex != index) continue;
            if (item && !item.IsBursting) CleanUpCollectible(item);
            return;
        }
    }

    /// <summary>Puts a medal from the pool, or a new one, in its place.</summary>
    public KrCollectibleItem GetCollectibleItem(KrCollectible collectible, int index)
    {
        if (!collectiblePool.TryDequeue(out KrCollectibleItem? item))
        {
            item = collectibleTemplate!.Create(parent: Object).Get<KrCollectibleItem>()!;
            item.Init();
        }
        item.Transform.SetPose(collectible.position, Quaternion.Identity);
        item.SetActive(true, index);
        return item;
    }

    public void ReturnCollectibleItem(KrCollectibleItem item)
    {
        if (item.ListIndex < 0 || item.ListIndex >= collectibles.Length)
        {
            Log.Error("this is not good.", item.Object);
            return;
        }
        collectibles[item.ListIndex].inScene = false;
        collectiblePool.Enqueue(item);
        item.SetActive(false, -1);
    }

    public void CleanUpCollectible(KrCollectibleItem? item)
    {
        if (!item) return;
        ReturnCollectibleItem(item);
        instantiatedCollectibles.Remove(item);
    }

    private void TakeBackCollectibles()
    {
        foreach (KrCollectibleItem item in instantiatedCollectibles) ReturnCollectibleItem(item);
        instantiatedCollectibles.Clear();
    }

    /// <summary>The next company has found none.</summary>
    private void ForgetCollectibles()
    {
        for (int i = 0; i < collectibles.Length; i++) collectibles[i] = new KrCollectible(collectibles[i].position);
    }

    /// <summary>Pays for a medal that has not been found yet. It bursts in any case.</summary>
    public void CollectibleItemFound(KrCollectibleItem? item)
    {
        if (!item || item.IsBursting) return;
        int index = item.ListIndex;
        if (index >= 0 && index < collectibles.Length && !collectibles[index].discovered) Reward(index);
        item.SelfDestruct();
    }

    private void Reward(int index)
    {
        collectibles[index].discovered = true;
        KrProfile profile = KrProfileManager.ActiveProfile;
        profile.AdjustPlayerMoney(RewardForMedal);
        profile.Data.CurrentSheet.Add(TransactionCategory.OneTimeRevenue, TransactionItem.Achievement, RewardForMedal);
        profile.AdjustPlayerHighscore(RewardForMedal);
        KrAchievementManager.IncreaseAchievement(KrAchievements.CollectiblesFound, 1);
        KrAchievementManager.IncreaseAchievement(KrAchievements.AllCollectiblesFound, 1);
        KrUIWindowController.ShowMessageWindow(KrText.collectibleFoundMessage.Translate(
            KrAchievementManager.GetAchievementValue(KrAchievements.CollectiblesFound), collectibles.Length,
            KrText.CollectibleMedals.Translate()), 2);
        KrAnalytics.LogCollectibleCollected($"medal_{index}", profile.TotalPlayedTime);
        KrAdministration.Instance.SaveProfile(requestCloudSync: true, immediately: false);
    }

    internal static IEnumerator ShowPoof(Vector3 place)
    {
        SceneObject? poof = KrParticlePool.Borrow(ParticleType.Poof);
        if (!poof) yield break;
        poof.Transform.SetPose(place, Quaternion.Identity);
        Particles[] clouds = [.. poof.GetAllInChildren<Particles>()];
        foreach (Particles cloud in clouds) cloud.Emit(PoofSize);
        do yield return null;
        while (Array.Exists(clouds, static cloud => cloud && cloud.Count > 0));
        KrParticlePool.GiveBack(ParticleType.Poof, poof);
    }

    public void PostRenderHighlightCollectibles()
    {
        foreach (KrCollectibleItem medal in instantiatedCollectibles) medal.DrawHighlight();
    }
}
