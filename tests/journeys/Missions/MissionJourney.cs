using System.Numerics;
using Kr;
using Kr.Content.World;
using Kr.Engine;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.Persistence;
using Kr.UI;

namespace Journeys;

/// <summary>
/// A mission played in the open world with the player's own controls. It may read the game's state as a player reads the screen, but keys,
/// mouse and gamepad are all that it acts with. Where that doesn't lead to the end, a person would be lost, too: mend the game.
/// </summary>
public abstract partial class MissionJourney : Journey
{
    protected override bool IsInOpenWorld => true;

    protected static KrMission? Mission => KrMissionManager.CurrentMission;

    protected static KrProfile Company => KrProfileManager.ActiveProfile;

    /// <summary>What the player is told. Only what is on the screen counts.</summary>
    protected static string Words => KrUIWindowController.Instance.overlayWindow is var banner && banner && banner.IsOpen
        ? banner.GetInChildren<NoticePlate>()!.Label.Content : "";

    /// <summary>These are the words of a text, whichever keys it names.</summary>
    protected static bool Says(string words, KrText text) => words.StartsWith(text.Translate().Split('{')[0], StringComparison.Ordinal);

    /// <summary>The mission waits for such a task now.</summary>
    protected static T? Task<T>() where T : KrMissionCondition
    {
        KrSubmission? part = Mission ? Mission.ActiveSubmission : null;
        return part ? part.ActiveConditions.OfType<T>().FirstOrDefault() : null;
    }

    /// <summary>Takes the seat in a company that has done these missions, and begins the next.</summary>
    /// <param name="prepare">Gives the company what else it needs, before the mission begins.</param>
    protected void BeginAfter(int level, string[] done, string mission, Action? prepare = null)
    {
        FoundCompany(level, done);
        KrAdministration.Instance.LoadGameSceneAsync();
        AwaitSeat();
        prepare?.Invoke();
        if (!Mission) Check(KrMissionManager.StartMission(mission), "the mission begins");
        AwaitMission();
    }

    protected void AwaitMission() =>
        Until(static () => KrMissionManager.IsMissionActive && !KrAdministration.GameLoading, "the mission has begun", 60);

    /// <summary>Reads and closes whatever is said, until nothing more comes.</summary>
    /// <param name="name">Of the picture of its first page.</param>
    protected void HearOut(string name)
    {
        const float Calm = 1.5f;
        Until(() =>
        {
            if (!IsCelebrating) return KrUIManager.ActiveWindow;
            CloseCelebration();
            return false;
        }, $"somebody talks: {name}", 30);
        Pass(0.6f);
        See(name);
        double quiet = Clock.UnscaledNow;
        for (int i = 0; Clock.UnscaledNow < quiet + Calm; Pass(0.3f))
        {
            if (!KrUIManager.ActiveWindow) continue;
            Check(++i < 40, "the talk ends");
            ReadOn(KrUIManager.ActiveWindow);
            quiet = Clock.UnscaledNow;
        }
    }

    protected void ReadOn(KrUIWindow window)
    {
        if (window is KrUIDialogueWindow talk)
            Click(Middle(talk.buttonConfirm.Object.ActiveSelf ? talk.buttonConfirm : talk.buttonNextItem));
        else Tap(KeyCode.Return);
    }

    /// <summary>Gets into another machine by the list of machines.</summary>
    /// <param name="name">As it stands in the list.</param>
    protected KrMachine ChangeTo(KrMachine.MachineID id, string name)
    {
        KrMachine machine = KrMachineManager.Instance.GetMachine(id)!;
        if (KrMachineManager.CurrentMachine == machine) return machine;
        const int MostTries = 3;
        for (int i = 0; i < MostTries && KrMachineManager.CurrentMachine != machine; i++)
        {
            ChooseMachine(machine, name);
            for (double end = Clock.UnscaledNow + 8; Clock.UnscaledNow < end && KrMachineManager.CurrentMachine != machine;) Step();
        }
        Until(() => KrMachineManager.CurrentMachine == machine && (machine.IsStarted || machine.IsInTransportMode)
                && !KrAdministration.GameLoading,
            $"the player sits in {name}", 20);
        return machine;
    }

    private void ChooseMachine(KrMachine machine, string name)
    {
        string kind = machine.data.KindName; // a maker's machines of several kinds have one name
        KrUIQuickSelectionItem[] rows = [];
        for (int i = 0; i < 3 && rows.Length == 0; i++)
        {
            Tap(KeyCode.N);
            Pass(0.8f);
            rows = [.. Scenes.FindAll<KrUIQuickSelectionItem>().Where(static row => row.Object.ActiveInHierarchy)];
        }
        KrUIQuickSelectionItem? row = Array.Find(
            rows, row => row.labelName.Content.Contains(name) && row.labelType.Content.StartsWith(kind));
        Check(row, $"{name}, {kind}, is in the list of machines, which has {rows.Length}");
        const int OnScreen = 7;
        if (rows.Length <= OnScreen)
        {
            Click(Middle(row!.button));
            return;
        }
        // The last rows are scrolled out of sight. The keys lead there.
        for (int i = 0; i < 2 * rows.Length && EventSystem.Current!.Selected != row!.button.Object; i++)
            Tap(i < rows.Length ? KeyCode.DownArrow : KeyCode.UpArrow);
        Tap(KeyCode.Return);
    }

    /// <summary>Opens the menu of the place where the machine stands, and there the entry on top.</summary>
    protected void OpenPlace(KrUIScreen.ScreenType screen)
    {
        const int MostTries = 3;
        for (int i = 0; i < MostTries && OpenScreen != screen; i++)
        {
            if (IsCelebrating) CloseCelebration();
            if (!KrUIWindowController.IsContextMenuOpen()) Tap(KeyCode.T);
            Pass(0.8f);
            ChooseTopEntry();
            for (double end = Clock.UnscaledNow + 5; OpenScreen != screen && Clock.UnscaledNow < end;) Step(); // it loads
        }
        Arrive(screen);
        Pass(1);
    }

    /// <summary>Signs the lease that the open menu of a place offers on top.</summary>
    /// <param name="name">Of the picture of the lease.</param>
    protected void SignLease(string name)
    {
        ChooseTopEntry();
        Until(static () => KrUIManager.ActiveWindow, "the lease is on the table", 5);
        Pass(0.7f);
        See(name);
        ClickAccept();
    }

    protected void ChooseTopEntry()
    {
        Press(KeyCode.W);
        Pass(0.1f);
        Release(KeyCode.W);
        Tap(KeyCode.Return);
    }

    /// <summary>Buys a machine at the dealer's, or rents it, and leaves.</summary>
    /// <param name="way">The button.</param>
    protected void Buy(KrMachine.MachineID id, string way = "Buy")
    {
        ChooseMachine(id);
        Pass(1);
        ClickOn(way);
        Pass(0.7f);
        ClickOn("Accept");
        Pass(2.5f);
        for (int i = 0; i < 6 && (KrUIManager.ActiveWindow || OpenScreen != KrUIScreen.ScreenType.None); i++)
        {
            Tap(KeyCode.Escape);
            Pass(1);
        }
        Check(KrMachineManager.Instance.GetMachine(id), $"the company has {id}");
    }

    /// <summary>
    /// Drives along the roads to a place, over other places on the way. Ends early when the task is done. A machine that is hopelessly
    /// stuck is put back onto the road by its menu, and sets out again.
    /// </summary>
    protected void Drive(Func<bool> isDone, float seconds, params Vector2[] places)
    {
        const int Hopeless = 4, MostRescues = 2;
        SwitchTo(KrMachineState.Drive);
        LiftTheShovel();
        LowerTheBed();
        for (int i = 0; ; i++)
        {
            if (places.Length > 0) LeaveTheGate(places[0]);
            RoadDriver road = SetOut(places);
            Follow(road, () => isDone() || i < MostRescues && road.TimesStuck >= Hopeless, seconds);
            if (i == MostRescues || road.TimesStuck < Hopeless) return;
            PutBackOntoTheRoad();
        }
    }

    protected void PutBackOntoTheRoad()
    {
        KrMachine machine = KrMachineManager.CurrentMachine!;
        Console.WriteLine($"{machine.data.machineID} is put back onto the road");
        ChooseByKeys(KrText.resetMachine);
        Pass(1);
        if (KrUIManager.ActiveWindow) ClickAccept();
        Pass(4);
    }

    private RoadDriver SetOut(Vector2[] places)
    {
        KrMachine machine = KrMachineManager.CurrentMachine!;
        List<Vector3> route = [];
        Vector2 from = machine.GetPosition().OnMap();
        foreach (Vector2 place in places)
        {
            route.AddRange(Layout.Shared.Network.Route(from, place));
            from = place;
        }
        if (route.Count == 0) route.Add(machine.GetPosition()); // it stands there already
        LeaveTheRoad(route, from);
        return new RoadDriver(machine, Step, route) { See = LookRound };
    }

    protected void LookRound(string name)
    {
        See(name);
        LookFromAbove(name + " from above");
    }

    /// <summary>A shovel on the ground takes the weight off the wheels that steer.</summary>
    private void LiftTheShovel()
    {
        const float Low = 0.2f, Seconds = 2;
        KrMachine machine = KrMachineManager.CurrentMachine!;
        bool isLow = machine.machineComponents.OfType<KrMovementComponent>()
            .Any(static part => part.Name == "LoaderArms" && part.state < Low);
        if (isLow) Hold(KeyCode.UpArrow, Seconds);
    }

    /// <summary>It is still up where the last load has ended a mission.</summary>
    private void LowerTheBed()
    {
        KrMachine machine = KrMachineManager.CurrentMachine!;
        KrBulkCargoComponent? bed = machine.GetInChildren<KrBulkCargoComponent>();
        if (bed && bed.dumperMovementComponent && !bed.locked) new TipperDriver(machine, Step).Lower();
    }

    /// <summary>The hole was full before the bed was empty, and cargo wants all of it.</summary>
    protected void EmptyTheBed()
    {
        KrMachine machine = KrMachineManager.CurrentMachine!;
        KrBulkCargoComponent? bed = machine.GetInChildren<KrBulkCargoComponent>();
        if (bed && bed.FillState > 0) new TipperDriver(machine, Step).Empty();
    }

    /// <summary>Drives slowly over open ground from place to place.</summary>
    protected void Follow(params Vector2[] places) => Follow(places, endsOnTheSpot: false, static () => false);

    /// <summary>Drives slowly over open ground, and stands where the middle of the truck belongs for its crane's sake.</summary>
    /// <param name="isDone">There is no more reason to go there.</param>
    protected void Park(Vector2 place, Func<bool>? isDone = null) => Follow([place], endsOnTheSpot: true, isDone ?? (static () => false));

    private void Follow(Vector2[] places, bool endsOnTheSpot, Func<bool> isDone)
    {
        KrMachine machine = KrMachineManager.CurrentMachine!;
        SwitchTo(KrMachineState.Drive);
        List<Vector3> route = [machine.GetPosition()];
        foreach (Vector2 place in places) GoStraight(route, place);
        var road = new RoadDriver(machine, Step, route) { Fastest = 14, EndsOnTheSpot = endsOnTheSpot, See = name => See(name) };
        Follow(road, isDone, 120);
    }

    private void Follow(RoadDriver road, Func<bool> isDone, float seconds)
    {
        Until(() =>
        {
            road.Steer();
            if (IsCelebrating) PutAway(road);
            return isDone() || road.IsThere;
        }, "the machine is there", seconds);
        road.Stop();
    }

    /// <summary>A new level is celebrated on the way, too.</summary>
    private void PutAway(RoadDriver road)
    {
        road.LetGo();
        CloseCelebration();
    }

    /// <summary>Something that has nothing to do with the mission stops the work: a new level, or the accounts of a month.</summary>
    private static bool IsCelebrating => KrUIManager.ActiveWindow is KrUILevelUpWindow or KrUIAccomplishmentWindow || HasMonthEnded;

    protected static bool HasMonthEnded => KrUIManager.ActiveWindow is KrUIConfirmWindow window
        && $"{window.sheet.labelHeader01.Content} {window.sheet.labelHeader02.Content}" == KrText.financeCycleEndHeader.Translate();

    /// <summary>When the camera was last away from the machine.</summary>
    private double lastFlight = double.NegativeInfinity;

    /// <summary>Lets one frame pass in the middle of some work, and puts away what interrupts it.</summary>
    protected new void Step()
    {
        base.Step();
        if (KrAdministration.CinematicActive) lastFlight = Clock.UnscaledNow;
        if (IsCelebrating) CloseCelebration();
    }

    protected void CloseCelebration()
    {
        Pass(1);
        if (HasMonthEnded) ClickAccept(); // a key that was held may have selected the other button
        else PressOkay();
        Pass(1);
    }

    /// <summary>Turns off where the place is nearest, if it doesn't lie on the road.</summary>
    protected static void LeaveTheRoad(List<Vector3> route, Vector2 place)
    {
        const int Bend = 5;
        if (route.Count > Bend && Vector2.Distance(route[^1].OnMap(), place) > Bend) route.RemoveRange(route.Count - Bend, Bend);
        GoStraight(route, place);
    }

    private static void GoStraight(List<Vector3> route, Vector2 place)
    {
        Vector3 from = route[^1], to = Layout.Shared.Ground.On(place);
        int steps = (int)(Vector3.Distance(from, to) / RoadDriver.Spacing);
        for (int i = 1; i <= steps; i++) route.Add(Vector3.Lerp(from, to, (float)i / steps));
    }

    /// <summary>Changes between driving and working.</summary>
    protected void SwitchTo(KrMachineState state)
    {
        KrMachine machine = KrMachineManager.CurrentMachine!;
        bool folds = state == KrMachineState.Drive && machine.currentMachineState == KrMachineState.Function1
            && machine.data.machineClass == KrMachine.MachineClass.Backhoe;
        if (folds) new DiggerDriver(machine, Step).Fold();
        for (int i = 0; machine.currentMachineState != state; i++)
        {
            Check(i < 4, $"{machine.data.machineID} changes to {state}");
            if (KrUIManager.ActiveWindow) DismissWindows(1); // somebody may have begun to talk
            Tap(KeyCode.Tab);
            for (int frame = 0; frame < 600 && machine.currentMachineState != state; frame++) Step();
        }
    }

    /// <summary>Waits until the mission is over, and hears what is said at its end.</summary>
    /// <param name="start">When it began, by <see cref="Clock.Now"/>.</param>
    protected void SeeTheEnd(string id, int moneyBefore, double start = 0)
    {
        Until(() => !Mission || Mission.metaData.missionID != id, "the mission has ended", 60);
        Pass(1);
        Picture("ended");
        Console.WriteLine($"{id}: {(Clock.Now - start) / 60:0.0} minutes, earned {Company.PlayerMoney - moneyBefore}, has "
            + $"{Company.PlayerMoney}, level {Company.PlayerLevel}");
        Check(Company.HasFinishedMission(id), "the company remembers the mission");
    }
}
