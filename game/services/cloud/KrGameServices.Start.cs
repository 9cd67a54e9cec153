using System.Collections;
using Kr.Persistence;

namespace Kr;

// Before a company is played, the game looks what the cloud holds in its place. Later the player could only be told that it stays there.
public static partial class KrGameServices
{
    /// <summary>Seconds. Whoever wants to play waits no longer for a cloud that doesn't answer.</summary>
    private const float LookPatience = 5;

    private static bool isLooking;

    /// <summary>
    /// Lets the chosen company start, unless the cloud holds one in its place that the player doesn't know of.
    /// </summary>
    /// <param name="start">Starts it.</param>
    /// <param name="ask">Gets the company in the cloud, and a place that is free here and there, if there is one.</param>
    internal static void LookBeforeStart(Action start, Action<CloudCompany, KrProfileSlot> ask)
    {
        if (isLooking) return;
        if (Authenticated && KrProfileManager.ActiveProfile.useCloudSync && Platform.IsReachable) ServiceRoutines.Start(Look(start, ask));
        else start();
    }

    /// <summary>The player has been told of the company in the cloud, and wants to start all the same.</summary>
    internal static void Accept(CloudCompany stranger) => toldStrangers.Add(stranger.History.LastSave);

    private static IEnumerator Look(Action start, Action<CloudCompany, KrProfileSlot> ask)
    {
        isLooking = true;
        KrProfileSlot slot = KrProfileManager.ActiveSlot;
        IReadOnlyList<CloudSavegame>? games = null;
        IReadOnlyList<byte[]>? contents = null;
        Platform.FetchSavegames((_, all) =>
        {
            games = all;
            CloudSavegame? inPlace = all.FirstOrDefault(game => game.Name == slot.ToString());
            if (inPlace is null) contents = [];
            else Platform.ReadSavegame(inPlace, (_, found) => contents = found);
        });
        for (double end = Clock.UnscaledNow + LookPatience; contents is null && Clock.UnscaledNow < end;) yield return null;
        isLooking = false;
        if (KrProfileManager.ActiveSlot != slot) yield break; // the player has gone back
        if (FindUnknown(slot, contents ?? []) is { } stranger)
            ask(stranger, KrProfileManager.FindFree(place => games!.All(game => game.Name != place.ToString())));
        else start();
    }

    private static CloudCompany? FindUnknown(KrProfileSlot slot, IReadOnlyList<byte[]> contents)
    {
        CompanyHistory? here = CompanyHistory.Read(slot);
        return contents.Select(static content => new CloudCompany(content)).FirstOrDefault(there =>
            here?.Includes(there.History) != true && !toldStrangers.Contains(there.History.LastSave) && !IsGivenUp(slot, there.History));
    }
}
