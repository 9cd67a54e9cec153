using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.Mission;
using Kr.UI;
using static Kr.MachineSystem.KrMachine.MachineID;
using static Kr.UI.KrUIScreen;

namespace Journeys;

/// <summary>
/// A window that is resized while the game runs, from 1024 × 768 to 3840 × 2160 and to an ultra-wide one, has room for all there is to
/// read: beside a digger at work, in a film, on the map, and on the company's pages and the dealer's.
/// </summary>
public sealed class FitsEveryScreen : MissionJourney
{
    private const string Work = "Work", Pages = "Pages", Dealer = "VehicleTraderEVO1";

    private static readonly (int Width, int Height)[] screens = [(1024, 768), (1280, 800), (1920, 1080), (3440, 1440), (3840, 2160)];

    private static readonly ScreenType[] pages =
    [
        ScreenType.CompanySelection, ScreenType.Motorpool, ScreenType.Warehouse, ScreenType.HomebaseExtension, ScreenType.Staff,
        ScreenType.Finances, ScreenType.BankLoanSelection, ScreenType.ProfileSkills, ScreenType.ProfileAchievements,
        ScreenType.ProfileStatistics, ScreenType.ProfileSettings, ScreenType.ContactCredits,
    ];

    public override IEnumerable<string> Cases => [Work, Pages];

    public override bool IsLong => true;

    /// <summary>The largest: a virtual display keeps the memory for the picture that the window had at first.</summary>
    public override (int Width, int Height) WindowSize => screens[^1];

    protected override void Play()
    {
        PictureSettings.Apply(QualityOr(PictureLevel.Low));
        if (Case == Pages) TurnThePages();
        else Dig();
    }

    /// <summary>Takes a picture at each size.</summary>
    /// <param name="isRead">A film would be over before all is read.</param>
    private void Look(string name, bool isRead = true)
    {
        foreach ((int width, int height) in screens)
        {
            Window.Resize(width, height);
            Steps(2);
            if (isRead) Pass(1); // short lists slide back to their top
            Picture($"{width}x{height} {name}");
            if (isRead) ReadScreen($"{width}x{height} {name}");
        }
    }

    private void TurnThePages()
    {
        FoundCompany(5, FirstFour);
        KrAdministration.Instance.LoadGameSceneAsync();
        AwaitSeat();
        DismissWindows();
        OpenMap();
        Look("map");
        CloseMap();
        foreach (ScreenType page in pages)
        {
            KrUIManager.OpenCompanyMenu(KrUIMenu.MenuParams.Everything, page);
            Arrive(page);
            Pass(1);
            Look($"{page}");
        }
        LeaveMenu();
        KrUIManager.ShowLocationMenu(KrLocationManager.Instance.GetLocation(Dealer)!);
        Arrive(ScreenType.VehicleTrader);
        Pass(1);
        ChooseMachine(Ostrin_B43_Backhoe);
        Pass(1);
        ClickOn("Buy");
        Pass(1);
        Look("question");
    }

    private void Dig()
    {
        const float SeatTurns = 8;
        TakeTheSeat();
        AwaitMission();
        HearOut("talk");
        Until(static () => Task<KrConditionDigging>(), "the hole can be dug", 60);
        Tap(KrUIHUDController.KeyState);
        Pass(SeatTurns);
        Look("work");
        WatchTheFilm();
    }

    private void WatchTheFilm()
    {
        const float Near = 0.5f, BeforeEnd = 0.6f, Patience = 60;
        KrActionCameraMovement film = Mission!.Object.GetAllInChildren<KrActionCameraMovement>().Last();
        Task<KrConditionDigging>()!.SkipCondition(null);
        for (double end = Clock.UnscaledNow + Patience; !Begins(); Pass(0.2f))
        {
            Check(Clock.UnscaledNow < end, "the film begins");
            if (KrUIManager.ActiveWindow) PressOkay();
        }
        Until(() => KrFilmClock.Seconds < film.TotalAnimationTime, "the place of the film is loaded", Patience);
        Until(() => KrFilmClock.Seconds >= film.TotalAnimationTime - BeforeEnd, "the film comes to its end", Patience);
        Look("film", isRead: false);

        bool Begins() => Vector3.Distance(Camera.Main!.Transform.Position, film.GetCameraPosition(0)) < Near;
    }
}
