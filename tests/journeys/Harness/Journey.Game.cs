using System.Numerics;
using Groundwork;
using Kr;
using Kr.Content.Machines;
using Kr.Content.World.TestTrack;
using Kr.Engine;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Persistence;
using Kr.TrafficSystem;
using Kr.UI;

namespace Journeys;

// The way through the real game's menus.
public abstract partial class Journey
{
    /// <summary>Seconds that no loading may exceed. They are the game's: work on other threads takes none of them.</summary>
    protected const float LoadingTime = 60;

    protected static KrUIScreen.ScreenType OpenScreen =>
        KrUIManager.ActiveMenu is { } menu && menu.CurrentScreen is { } screen
            ? screen.screenType
            : KrUIScreen.ScreenType.None;

    /// <summary>Past the start menu into the driver's seat of a company, which is new unless it was played before.</summary>
    protected void TakeTheSeat(KrProfileSlot slot = KrProfileSlot.Slot01, string name = "Test driver")
    {
        AwaitCompanies();
        KrProfileManager.SetActiveSlot(slot);
        if (KrProfileManager.ActiveProfile.newProfile) KrProfileManager.ActiveProfile.profileName = name;
        KrAdministration.Instance.LoadGameSceneAsync();
        AwaitSeat();
    }

    /// <summary>The player leaves the game and starts the program once more.</summary>
    protected static void StartAgain()
    {
        if (KrPoolManager.Instance) KrPoolManager.Instance.ColliderPool.ForgetAll(); // a new process would have new records
        App.ShutDown();
        KrAdministration.CurrentState = KrAdministration.State.None;
        KrManagerBase.managerList = [];
        KrProfileManager.SetActiveSlot(KrProfileSlot.Undefined);
        KrProfile.autoRestoreDone = false;
        KrUIPlayerInfo.StopAll();
        Preferences.Reload();
        ServiceSettings.Forget();
        Game.Begin();
    }

    /// <summary>With these missions every company begins.</summary>
    protected static string[] FirstFour { get; } =
        ["EVOI_GameStart_25x25_01", "EVOI_GameStart_25x25_02", "EVOI_GameStart_25x25_03", "EVOI_GameStart_25x25_04"];

    /// <summary>Makes a company that has a level and has done some missions. The game isn't entered yet.</summary>
    protected void FoundCompany(int level, params string[] done)
    {
        AwaitCompanies();
        KrProfileManager.SetActiveSlot(KrProfileSlot.Slot01);
        KrProfile company = KrProfileManager.ActiveProfile;
        company.profileName = "Test driver";
        ReachLevel(level);
        foreach (string id in done) company.IncreaseFinishedMission(id, 300, isTutorial: false);
    }

    /// <summary>Leaves the game, and puts all that is saved into a folder.</summary>
    protected void KeepCompany(string folder)
    {
        KrAdministration.Instance.InitRestartGame(saveProfile: true);
        AwaitCompanies();
        Preferences.Save(); // else they may be written while they are copied
        Copy(Folders.Persistent, folder);
    }

    protected static void Copy(string from, string to)
    {
        if (Directory.Exists(to)) Directory.Delete(to, recursive: true);
        foreach (string file in Directory.GetFiles(from, "*", SearchOption.AllDirectories))
        {
            string copy = Path.Combine(to, Path.GetRelativePath(from, file));
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            File.Copy(file, copy);
        }
    }

    /// <summary>Plays until the start menu offers the companies.</summary>
    protected void AwaitCompanies()
    {
        Until(() => OpenScreen == KrUIScreen.ScreenType.StartProfileSelection, "the companies are offered", LoadingTime);
        Pass(0.6f);
    }

    /// <summary>Plays until the loading screen has gone and a machine can be driven.</summary>
    protected void AwaitSeat()
    {
        Until(() => KrAdministration.GameStarted && !KrAdministration.GameLoading, "the game has started", LoadingTime);
        Check(KrMachineManager.CurrentMachine, "the player has a machine");
    }

    /// <summary>Puts the player into a machine, and waits until its engine runs.</summary>
    protected KrMachine SitIn(KrMachine.MachineID id)
    {
        KrMachine machine = KrMachineManager.Instance.GetMachine(id)!;
        if (machine != KrMachineManager.CurrentMachine) KrMachineManager.Instance.SwitchMachineInstant(machine);
        Until(() => machine.IsStarted || machine.IsInTransportMode, $"the engine of {id} runs");
        return machine;
    }

    /// <summary>The machines that a player can drive, for <see cref="Cases"/>.</summary>
    protected static IEnumerable<string> Vehicles =>
        from machine in AllMachines.Definitions where machine.Type == KrMachineType.Vehicle select machine.Id.ToString();

    /// <summary>This case is about a machine of the same kind as an earlier one, whose case does for ./test.</summary>
    protected bool IsAboutASibling
    {
        get
        {
            MachineDefinition machine = AllMachines.Definitions.First(machine => machine.Id.ToString() == Case);
            return AllMachines.Definitions.First(other => other.Class == machine.Class) != machine;
        }
    }

    /// <summary>Puts the player into the machine that this case is about. One that the company lacks is brought to the yard.</summary>
    protected KrMachine SitInCase()
    {
        var id = Enum.Parse<KrMachine.MachineID>(Case);
        if (!KrMachineManager.Instance.GetMachine(id)) Spawn(id, Yard.Middle + new Vector3(62, 0.1f, 12), heading: 20);
        Step();
        return SitIn(id);
    }

    protected static Vector2 Middle(Component thing) => thing.Object.UiRect.OnScreen.Center;

    /// <summary>Clicks a control of the page in front by the name it was built with.</summary>
    protected void ClickOn(string name) => Click(Middle(Control(name)));

    protected static Selectable Control(string name)
    {
        SceneObject page = KrUIManager.ActiveWindow ? KrUIManager.ActiveWindow.Object : KrUIManager.ActiveMenu!.Object;
        Selectable[] controls = [.. page.GetAllInChildren<Selectable>()];
        Selectable? found = Array.Find(controls, c => c.Object.Name == name);
        if (found) return found;
        throw new JourneyException($"there is no \"{name}\"; there are: {string.Join(", ", controls.Select(c => c.Object.Name))}");
    }

    /// <summary>Reads what the first mission of a new company has to say.</summary>
    protected void HearTheFirstMission()
    {
        Until(static () => KrUIManager.ActiveWindow, "the first mission introduces itself", 30);
        DismissWindows(calm: 2);
    }

    /// <summary>Without borders and traffic, and with all places known: a film of each would stop the driver.</summary>
    protected void TakeTheSeatInOpenCountry()
    {
        TakeTheSeat();
        HearTheFirstMission();
        KrLocationManager.Instance.SetEvoStageBarriers(KrEVOStage.EVO3, updateProfile: true);
        foreach (KrLocation location in KrLocationManager.Instance.staticLocations.Values) location.Discover(false);
        KrTrafficSystemManager.DisableTrafficSystem(true);
    }

    /// <summary>Closes what congratulates the player, and what else is in the way.</summary>
    /// <param name="calm">Seconds without a window after which none follows.</param>
    protected void DismissWindows(float calm = 4)
    {
        double end = Clock.UnscaledNow + 120;
        for (double last = Clock.UnscaledNow; Clock.UnscaledNow < last + calm; Pass(0.5f))
        {
            Check(Clock.UnscaledNow < end, "all windows are closed");
            if (!KrUIManager.ActiveWindow) continue;
            PressOkay();
            last = Clock.UnscaledNow;
        }
    }

    /// <summary>Agrees with the window in front.</summary>
    protected virtual void PressOkay() => Tap(KeyCode.Return);

    /// <summary>Says yes to a question, by mouse.</summary>
    protected void ClickAccept() => Click(Middle(KrUIWindowController.Instance.confirmWindow.sheet.buttonAccept));

    /// <summary>Gives the company a level, as if it had always had it.</summary>
    protected static void ReachLevel(int level)
    {
        KrProfile.PlayerData company = KrProfileManager.ActiveProfile.Data;
        company.Level = level;
        company.Experience = company.CurrentLevelStartExperience;
        Check(company.Level == level, $"the company has level {level}, not {company.Level}");
    }

    /// <summary>Texts are checked in a window of this size, too.</summary>
    protected virtual (int Width, int Height)? OtherSize => null;

    /// <summary>
    /// Takes a picture of the interface. Fails when a text on it is cut off or hard to read, or a control is out of the keys' reach.
    /// </summary>
    protected Shot See(string name)
    {
        Pass(0.3f); // what has just been loaded fades in
        Shot shot = Picture(name);
        ReadScreen(name);
        if (!IsWatched && OtherSize is var (width, height)) CheckTextsAt(width, height, name);
        return shot;
    }

    /// <summary>The same without a picture.</summary>
    protected void ReadScreen(string name)
    {
        CheckTexts(name);
        CheckReach(name);
    }

    private void CheckTextsAt(int width, int height, string name)
    {
        Window.Resize(width, height);
        Steps(2);
        CheckTexts($"{name} at {width} × {height}");
        Window.Resize(Size.Width, Size.Height);
        Steps(2);
    }

    private void CheckTexts(string name)
    {
        // English is what the pages are laid out for; longer words of other languages may scroll.
        bool isForeign = KrTextManager.currentLanguage is { TwoLetterISOLanguageName: not "en" };
        const int Looks = 3; // a hint that comes or goes is faint for a moment, and another may follow it
        List<string> faults = TextCheck.Run(acceptsScrolling: isForeign);
        for (int look = 1; look < Looks && faults.Count > 0; look++)
        {
            Pass(0.6f);
            faults = TextCheck.Run(acceptsScrolling: isForeign);
        }
        faults.AddRange(Scenes.FindAll<Text>().Where(static text => text.Content.Contains(MissingText, StringComparison.Ordinal))
            .Select(static text => $"missing: '{text.Content}'"));
        errors.AddRange(faults.Select(fault => $"{name}: {fault}"));
    }

    /// <summary>Begins what stands in for a text that there isn't.</summary>
    private const string MissingText = "[LOCA";

    /// <summary>Whoever steers with arrow keys or a stick must come to every control.</summary>
    private void CheckReach(string name)
    {
        IEnumerable<Selectable> shown = KrUIManager.ActiveWindow
            ? KrUIManager.ActiveWindow.Object.GetAllInChildren<Selectable>()
            : Selectable.All;
        Selectable[] all = [.. shown.Where(static c => c.IsReachedByKeys)];
        SceneObject? selected = EventSystem.Current ? EventSystem.Current.Selected : null;
        Selectable? start = selected ? selected.Get<Selectable>() : null;
        if (!start) start = all.FirstOrDefault();
        if (!start) return;
        // What can't be taken back has a button of its own on the gamepad, so that A never does it.
        if (EventSystem.Device == UsedDevice.Gamepad && KrUIManager.ActiveWindow is KrUIConfirmWindow { IsAcceptedByY: true } question)
            all = [.. all.Where(button => button != question.sheet.buttonAccept)];
        // Keys go back through a whole list before they come to the menu beside it, and its first cards aren't there now.
        bool isFarInList = start.GetInParents<KrUIRecyclingScroller>() is var cards && cards && cards!.StartDataIndex > 0;
        if (isFarInList) all = [.. all.Where(static c => !c.GetInParents<SideMenu>())];
        HashSet<Selectable> reached = [start];
        for (Queue<Selectable> next = new(reached); next.TryDequeue(out Selectable? from);)
            foreach (Selectable? to in FindNeighbours(from))
                if (to && reached.Add(to)) next.Enqueue(to);
        if (all.Except(reached).Select(c => c.Object.Name).ToArray() is { Length: > 0 } lost)
            errors.Add($"{name}: from {start.Object.Name} the keys do not reach {string.Join(", ", lost)}");
    }

    /// <summary>Where keys lead from a control, as its list stands now and when it has scrolled to it.</summary>
    private static IEnumerable<Selectable?> FindNeighbours(Selectable from)
    {
        Selectable?[] found = Look();
        ScrollView? list = from.GetInParents<ScrollView>();
        if (!list || !list.FollowsSelection || list.Get<KrUIRecyclingScroller>()) return found;
        Vector2 before = list.NormalizedPosition;
        list.Show(from.UiRect);
        found = [.. found, .. Look()];
        list.NormalizedPosition = before;
        return found;

        Selectable?[] Look() => [from.FindUp(), from.FindDown(), from.FindLeft(), from.FindRight()];
    }

    /// <summary>Waits for a page, and for the motion in which it appears.</summary>
    protected void Arrive(KrUIScreen.ScreenType screen)
    {
        Until(() => OpenScreen == screen, $"{screen} is open, not {OpenScreen}", 5);
        Pass(0.4f);
    }
}
