using System.Numerics;
using Kr;
using Kr.Content.World;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.UI;
using static Kr.UI.KrUIScreen;

namespace Journeys;

/// <summary>
/// From the first start to the first wages with nothing but a gamepad: a company is founded, its first mission done, every page of the
/// office looked at, and the game is left.
/// </summary>
public sealed class PlaysFromTheSofa : MissionJourney
{
    private const int A = 0, B = 1, X = 2, RightShoulder = 5, Start = 7;
    private const int MostBuckets = 14;

    /// <summary>Pages that every company has.</summary>
    private static readonly ScreenType[] office =
    [
        ScreenType.Motorpool, ScreenType.Warehouse, ScreenType.ManagementSelection, ScreenType.Finances, ScreenType.HomebaseExtension,
        ScreenType.Staff, ScreenType.BankSelection, ScreenType.BankLoanSelection, ScreenType.ProfileSkills, ScreenType.ProfileSelection,
        ScreenType.ProfileAchievements, ScreenType.ProfileStatistics, ScreenType.ProfileSettings,
    ];

    private readonly HashSet<ScreenType> seen = [];

    private int pad;

    public override bool IsLong => true;

    protected override void Play()
    {
        AwaitCompanies();
        pad = Hands.Pad = PlugInPad();
        FoundACompany();
        int money = Company.PlayerMoney;
        Until(static () => KrMissionManager.IsMissionActive, "the first mission begins by itself", 60);
        Listen("1 Hedda");
        Until(static () => Task<KrConditionDigging>(), "the hole can be dug");
        ChangeState(KrMachineState.Function1);
        KrMachine truck = KrMachineManager.Instance.GetMachine(KrMachine.MachineID.DROVIK_VS_D31_DumperCrane)!;
        DigUntil(static () => !Task<KrConditionDigging>(), truck, MostBuckets);
        Listen("2 good hole");
        DriveHome(truck);
        Listen("4 yard");
        Until(() => Company.HasFinishedMission(KrMissionManager.START_TUTORIAL_ID), "the mission is done", 60);
        while (KrUIManager.ActiveWindow || KrAdministration.CinematicActive) Tap(A);
        Check(Company.PlayerMoney > money, "the work was paid");
        LookThroughTheOffice();
        Leave();
    }

    private void Tap(int button)
    {
        Hold(Gamepads.Code(pad, button), 0.05f);
        Pass(0.25f);
    }

    private void PushStick(int x, int y)
    {
        Push(pad, 0, x);
        Push(pad, 1, -y);
        Pass(0.1f);
        Push(pad, 0, 0);
        Push(pad, 1, 0);
        Pass(0.2f);
    }

    private void FoundACompany()
    {
        Tap(RightShoulder);
        Tap(A);
        Arrive(ScreenType.StartProfileCreation);
        for (int step = 0; step < 3; step++)
        {
            Tap(RightShoulder);
            Pass(0.4f);
        }
        Tap(A);
        AwaitSeat();
    }

    /// <summary>Presses A until nobody has anything more to say.</summary>
    private void Listen(string name)
    {
        Until(static () => KrUIManager.ActiveWindow, $"somebody talks: {name}", 60);
        Pass(0.6f);
        Picture(name);
        double quiet = Clock.UnscaledNow;
        for (int i = 0; Clock.UnscaledNow < quiet + 1.5f; Pass(0.3f))
        {
            if (!KrUIManager.ActiveWindow) continue;
            Check(++i < 60, "the talk ends");
            Tap(A);
            quiet = Clock.UnscaledNow;
        }
    }

    /// <summary>In the machine's menu, which X opens.</summary>
    private void ChangeState(KrMachineState state)
    {
        KrMachine machine = KrMachineManager.CurrentMachine!;
        if (machine.currentMachineState == state) return;
        Until(() => machine.IsStarted, "the engine runs");
        Tap(X);
        Until(KrUIWindowController.IsContextMenuOpen, "the machine's menu is open", 4);
        Pass(0.3f);
        Push(pad, 1, -1); // the entry on top
        Pass(0.2f);
        Tap(A);
        Push(pad, 1, 0);
        Until(() => machine.currentMachineState == state, $"the machine changes to {state}", 15);
    }

    private void DriveHome(KrMachine truck)
    {
        if (KrUIManager.ActiveWindow) Listen("3 truck");
        GetInto(truck);
        Until(static () => Task<KrConditionMachineTrigger>(), "the way home is shown");
        ChangeState(KrMachineState.Drive);
        Drive(static () => KrUIManager.ActiveWindow, 240, Layout.Shared["HomebaseEVO1"].At(0, 8));
    }

    /// <summary>By the list of machines, which the cross opens.</summary>
    private void GetInto(KrMachine machine)
    {
        if (KrMachineManager.CurrentMachine == machine) return;
        Push(pad, 6, -1);
        Pass(0.1f);
        Push(pad, 6, 0);
        Until(static () => KrUIWindowController.IsQuickSelectionActive(), "the list of machines is open", 3);
        Pass(0.5f);
        Picture("3 list");
        string name = machine.data.GetTechnicalName();
        for (int i = 0; i < 10 && !IsSelected(name); i++) PushStick(0, i < 5 ? -1 : 1);
        Check(IsSelected(name), $"the stick finds {name}");
        Tap(A);
        Until(() => KrMachineManager.CurrentMachine == machine && machine.IsStarted && !KrAdministration.GameLoading,
            $"the player sits in {name}", 20);
    }

    private static bool IsSelected(string name)
    {
        SceneObject? selected = EventSystem.Current!.Selected;
        KrUIQuickSelectionItem? row = selected ? selected.GetInParents<KrUIQuickSelectionItem>() : null;
        return row && row.labelName.Content.Contains(name);
    }

    private void LookThroughTheOffice()
    {
        Tap(Start);
        Arrive(ScreenType.CompanySelection);
        Visit();
        Console.WriteLine("pages: " + string.Join(", ", seen));
        Check(office.All(seen.Contains), $"the stick leads to every page, not to {string.Join(", ", office.Except(seen))}");
    }

    /// <summary>Goes to every page to which a control of this one leads, and back.</summary>
    private void Visit()
    {
        ScreenType here = OpenScreen;
        seen.Add(here);
        Picture($"5 {here}");
        foreach (string name in Selectable.All.Select(static control => control.Object.Name).ToArray())
        {
            if (!Enum.TryParse(name, out ScreenType page) || page.ToString() != name || seen.Contains(page)) continue;
            if (!WalkTo(name)) continue;
            Tap(A);
            Pass(0.5f);
            if (OpenScreen == here) continue;
            if (!seen.Contains(OpenScreen)) Visit();
            for (int i = 0; i < 3 && OpenScreen != here && KrUIManager.ActiveMenu; i++) Tap(B);
            if (!KrUIManager.ActiveMenu) Tap(Start);
            if (OpenScreen != here && !WalkTo(here.ToString())) return;
            if (OpenScreen != here) Tap(A);
            Pass(0.3f);
        }
    }

    /// <summary>Pushes the stick along the shortest way to a control. False where none leads there.</summary>
    private bool WalkTo(string name)
    {
        if (Chosen == name) return true;
        Selectable? start = EventSystem.Current!.Selected is { } chosen && chosen ? chosen.Get<Selectable>() : null;
        if (!start) return false;
        var from = new Dictionary<Selectable, (Selectable Before, int X, int Y)>();
        var next = new Queue<Selectable>([start]);
        while (next.TryDequeue(out Selectable? at))
        {
            if (at.Object.Name == name) return Walk(start, at, from);
            foreach (var (to, x, y) in new[] { (at.FindUp(), 0, 1), (at.FindDown(), 0, -1), (at.FindLeft(), -1, 0), (at.FindRight(), 1, 0) })
                if (to && to != start && from.TryAdd(to, (at, x, y))) next.Enqueue(to);
        }
        return false;
    }

    private bool Walk(Selectable start, Selectable end, Dictionary<Selectable, (Selectable Before, int X, int Y)> from)
    {
        var way = new Stack<(int X, int Y)>();
        for (Selectable at = end; at != start; at = from[at].Before) way.Push((from[at].X, from[at].Y));
        foreach (var (x, y) in way) PushStick(x, y);
        return Chosen == end.Object.Name;
    }

    private void Leave()
    {
        if (OpenScreen != ScreenType.CompanySelection)
        {
            if (KrUIManager.ActiveMenu) Tap(Start);
            Tap(Start);
            Arrive(ScreenType.CompanySelection);
        }
        Check(WalkTo("company_leaveShort"), $"the stick comes to the way out, not only to {Chosen}");
        Tap(A);
        Pass(0.6f);
        Tap(A);
        Until(static () => !KrAdministration.GameStarted, "the game is left", 20);
        AwaitCompanies();
    }

    private static string Chosen => EventSystem.Current!.Selected is { } chosen && chosen ? chosen.Name : "nothing";
}
