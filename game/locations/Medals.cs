/*
 * Goes round the places in owner.collectibles, a few in each frame, and sets a medal where the
 * camera is near and faces the place. Prepare comes first, as it picks the template that Place
 * builds from. Update then drives Check, which moves medals from the pool into the shown list;
 * CleanUp and TakeBack send them back through Return. The owner's array holds the state of each
 * place, and ListIndex ties a medal to its entry there. OnFound pays for a place not yet
 * discovered and has the profile saved.
 */
using System.Collections;
using Kr.Localization;
using Kr.Persistence;
using Kr.UI;
using Kr.VisualFx;

namespace Kr;

/// <summary>Medals are hidden all over the map. Each shows itself when the player looks at its place from nearby.</summary>
internal sealed class Medals(KrLocationManager owner)
{
    /// <summary>
    /// With 60 places, a full round takes 6 frames. With fewer than 10, some are checked more than
    /// once in a frame.
    /// </summary>
    private const int ChecksPerFrame = 10, RewardForMedal = 1000, PoofSize = 40;

    /// <summary>Metres from which a medal is seen.</summary>
    private const float MedalReach = 170;

    private readonly Queue<KrCollectibleItem> pool = new();
    private readonly List<KrCollectibleItem> shown = [];
    private Template? look;
    private int checkIndex;
    private bool wasMapOpen;

    public void Prepare()
    {
        // Pooled medals were built from the look chosen earlier, so they can't serve once the
        // season has changed.
        foreach (KrCollectibleItem pooled in pool)
            if (pooled) pooled.Object.Destroy();
        pool.Clear();
        shown.Clear();
        look = LookOf(DateTime.UtcNow);
        KrLocationManager.flipCollectible = look == owner.collectibleNormal;
    }

    /// <summary>The look of the day; both ends of a season count.</summary>
    public Template? LookOf(DateTime day)
    {
        // Month and day become one number: 3 January is 103, 25 December 1225. Christmas spans the
        // turn of the year, so its two limits are joined by "or".
        int date = day.Month * 100 + day.Day;
        return date switch
        {
            >= 327 and <= 421 => owner.collectibleEaster,
            >= 1026 and <= 1105 => owner.collectibleHalloween,
            >= 1220 or <= 106 => owner.collectibleChristmas,
            _ => owner.collectibleNormal,
        };
    }

    public void Update()
    {
        bool isMapOpen = KrAdministration.MapActive;
        // Only in the frame in which the map opens; while it stays open, Check places no medals.
        if (isMapOpen && !wasMapOpen) TakeBack();
        wasMapOpen = isMapOpen;
        for (int i = 0; i < ChecksPerFrame && owner.collectibles.Length > 0; i++)
        {
            checkIndex = (checkIndex + 1) % owner.collectibles.Length;
            Check(checkIndex, isMapOpen);
        }
    }

    private void Check(int index, bool isMapOpen)
    {
        ref KrCollectible place = ref owner.collectibles[index];
        if (place.discovered) return;
        Vector3 way = place.position - KrCameraManager.CameraPositionBuffered;
        // Squares are compared to spare the root: at 100 m, 10000 is below 28900. A positive dot
        // product means less than 90 degrees off the view direction, so a medal may stand out
        // before it is on the screen.
        bool isSeen = way.LengthSquared() < MedalReach * MedalReach && Vector3.Dot(KrCameraManager.CameraForwardBuffered, way) > 0;
        if (isSeen == place.inScene) return;
        place.inScene = isSeen;
        if (isSeen)
        {
            if (!isMapOpen && look is not null) shown.Add(Place(place, index));
            return;
        }
        foreach (KrCollectibleItem item in shown)
        {
            if (item.ListIndex != index) continue;
            // CleanUp removes from the list that is being walked, which is possible only because
            // the method returns right after. A bursting medal is left to finish.
            if (item && !item.IsBursting) CleanUp(item);
            return;
        }
    }

    /// <summary>Puts a medal from the pool, or a new one, in its place.</summary>
    public KrCollectibleItem Place(KrCollectible collectible, int index)
    {
        if (!pool.TryDequeue(out KrCollectibleItem? item))
        {
            item = look!.Create(parent: owner.Object).Get<KrCollectibleItem>()!;
            item.Init();
        }
        item.Transform.SetPose(collectible.position, Quaternion.Identity);
        item.SetActive(true, index);
        return item;
    }

    public void Return(KrCollectibleItem item)
    {
        // The index is needed to free the place, so it is read before SetActive gets -1. The
        // caller takes the item off the shown list.
        if (item.ListIndex < 0 || item.ListIndex >= owner.collectibles.Length)
        {
            Log.Error("this is not good.", item.Object);
            return;
        }
        owner.collectibles[item.ListIndex].inScene = false;
        pool.Enqueue(item);
        item.SetActive(false, -1);
    }

    public void CleanUp(KrCollectibleItem? item)
    {
        if (!item) return;
        Return(item);
        shown.Remove(item);
    }

    public void TakeBack()
    {
        // Return leaves the shown list alone, so the loop may run over it; it is emptied
        // afterwards.
        foreach (KrCollectibleItem item in shown) Return(item);
        shown.Clear();
    }

    /// <summary>The next company has found none.</summary>
    public void Forget()
    {
        for (int i = 0; i < owner.collectibles.Length; i++) owner.collectibles[i] = new KrCollectible(owner.collectibles[i].position);
    }

    /// <summary>Pays for a medal that has not been found yet. It bursts in any case.</summary>
    public void OnFound(KrCollectibleItem? item)
    {
        // A medal touched again while it bursts neither pays nor starts another burst.
        if (!item || item.IsBursting) return;
        int index = item.ListIndex;
        if (index >= 0 && index < owner.collectibles.Length && !owner.collectibles[index].discovered) Reward(index);
        item.SelfDestruct();
    }

    private void Reward(int index)
    {
        // From now on Check passes over this place, so it no longer takes the medal away.
        owner.collectibles[index].discovered = true;
        KrProfile profile = KrProfileManager.ActiveProfile;
        profile.Book(TransactionItem.Achievement, RewardForMedal);
        profile.AdjustPlayerHighscore(RewardForMedal);
        // Counted before the message, which reads the new total. The save comes last, so that it
        // follows all these changes.
        KrAchievementManager.IncreaseAchievement(KrAchievements.CollectiblesFound, 1);
        KrAchievementManager.IncreaseAchievement(KrAchievements.AllCollectiblesFound, 1);
        KrUIWindowController.ShowMessageWindow(KrText.collectibleFoundMessage.Translate(
            KrAchievementManager.GetAchievementValue(KrAchievements.CollectiblesFound), owner.collectibles.Length,
            KrText.CollectibleMedals.Translate()), 2);
        KrAnalytics.LogCollectibleCollected($"medal_{index}", profile.TotalPlayedTime);
        KrAdministration.Instance.SaveProfile(requestCloudSync: true, immediately: false);
    }

    public static IEnumerator ShowPoof(Vector3 place)
    {
        SceneObject? poof = KrParticlePool.Borrow(ParticleType.Poof);
        if (!poof) yield break;
        poof.Transform.SetPose(place, Quaternion.Identity);
        Particles[] clouds = [.. poof.GetAllInChildren<Particles>()];
        foreach (Particles cloud in clouds) cloud.Emit(PoofSize);
        // Waits at least one frame, then until no cloud has particles left; a destroyed cloud
        // counts as empty. Only then does the effect go back to its pool.
        do yield return null;
        while (Array.Exists(clouds, static cloud => cloud && cloud.Count > 0));
        KrParticlePool.GiveBack(ParticleType.Poof, poof);
    }

    public void DrawHighlights()
    {
        foreach (KrCollectibleItem medal in shown) medal.DrawHighlight();
    }
}
