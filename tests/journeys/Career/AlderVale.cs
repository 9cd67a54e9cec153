using Kr;
using Kr.Engine;
using Kr.Mission;
using Kr.Persistence;

namespace Journeys;

/// <summary>
/// The first stage of a career in one game, by keys and mouse and on the money that the company earns. Each mission is a journey that can
/// also be played alone. Between them the game is left and taken up again.
/// </summary>
public sealed class AlderVale : Journey
{
    private static readonly CareerJourney[] missions =
    [
        new DigsTheWalnutHole(), new DigsTheSandpit(), new FetchesThePallets(), new MendsTheWorkshop(), new SetsUpTheFair(),
        new DigsThePond(), new BuildsTheCottage(), new BuildsTheHumps(), new RaisesAHouse(),
    ];

    public override bool IsLong => true;

    protected override bool IsInOpenWorld => true;

    protected override void Play()
    {
        foreach (CareerJourney mission in missions)
        {
            mission.Continue(this);
            if (!KrMissionManager.IsMissionActive) LeaveAndComeBack();
        }
    }

    private void LeaveAndComeBack()
    {
        int money = KrProfileManager.ActiveProfile.PlayerMoney;
        DismissWindows(6);
        KrAdministration.Instance.InitRestartGame(saveProfile: true);
        TakeTheSeat();
        PictureSettings.Apply(PictureLevel.Medium);
        Check(KrProfileManager.ActiveProfile.PlayerMoney == money, "the company has its money again");
    }
}
