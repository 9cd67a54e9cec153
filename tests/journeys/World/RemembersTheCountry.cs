/*
 * Checks that discoveries and money belong to one company. Play finds a pit and a medal with the
 * first company, looks at a second one in another slot, and comes back to the first. The visits
 * depend on this order, and Leave saves the profile between them.
 */
using Kr;
using Kr.Engine;
using Kr.Mission;
using Kr.Persistence;

namespace Journeys;

/// <summary>What a company has found it finds again after loading. The next one begins without it.</summary>
public sealed class RemembersTheCountry : Journey
{
    private const string Pit = "GravelPlantEVO1";

    protected override bool IsInOpenWorld => true;

    private static KrLocationManager Locations => KrLocationManager.Instance;

    /// <summary>
    /// Asks the manager anew each time, so the same property answers for whichever company is
    /// loaded.
    /// </summary>
    private static bool HasFoundPit => Locations.GetLocation(Pit)!.Discovered;

    private static bool HasFoundMedal => Locations.collectibles[0].discovered;

    protected override void Play()
    {
        AwaitCompanies();
        KrMissionManager.Instance.autoStartMission = true; // nothing else than this journey shall begin
        TakeTheSeat();
        Check(!HasFoundPit && !HasFoundMedal, "a new company knows neither pit nor medal");
        Locations.GetLocation(Pit)!.Discover(showNotification: false);
        KrCollectibleItem medal = Locations.GetCollectibleItem(Locations.collectibles[0], 0);
        medal.OnDiscoverCollectible();
        Locations.CleanUpCollectible(medal);
        // Read after both finds, so that anything they pay is already in the sum compared at the
        // end.
        int money = KrProfileManager.ActiveProfile.PlayerMoney;
        Leave();

        TakeTheSeat(KrProfileSlot.Slot02, "Next company");
        Check(!HasFoundPit && !HasFoundMedal, "the next company has found nothing yet");
        Check(!KrGravelPlantUnloader.IsAnyUnloading && !Scenes.FindAll<KrCollectibleItem>().Exists(static item => item.IsBursting),
            "nothing of the one before goes on");
        Leave();

        // Names no slot, just like the first call, and so returns to the same company.
        TakeTheSeat();
        Check(HasFoundPit && HasFoundMedal, "the first company finds all again");
        int left = KrProfileManager.ActiveProfile.PlayerMoney;
        Check(left == money, $"its money is {left}, not {money}");
    }

    /// <summary>
    /// Waits until the game has really ended; otherwise the next TakeTheSeat would meet the old one
    /// still running.
    /// </summary>
    private void Leave()
    {
        KrAdministration.Instance.InitRestartGame(saveProfile: true);
        Until(() => !KrAdministration.GameStarted, "the game is left");
    }
}
