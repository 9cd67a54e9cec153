/*
 * Plays a first start on a plugged-in pad, from the choice of companies to leaving the game. Play
 * sets the order, and its steps build on each other: a pad before any press, a company before its
 * money is read, the digging before the change to the truck. The helpers send presses or stick
 * pushes and wait for a game state, so that the next step does not begin too early. The pages
 * visited gather in one set, which is held against the required ones.
 */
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
    /// <summary>
    /// Button numbers for PressPad. Push counts axes on their own, so its 1 is not B.
    /// </summary>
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

    public override bool IsLong => true;

    protected override void Play()
    {
        AwaitCompanies();
        HeldPad = Hands.Pad = PlugInPad();
        FoundACompany();
        // Read after the founding and before the mission, so that the later check sees only what
        // came in between.
        int money = Company.PlayerMoney;
        Until(static () => KrMissionManager.IsMissionActive, "the first mission begins by itself", 60);
        Listen("1 Hedda");
        Until(static () => Task<KrConditionDigging>(), "the hole can be dug");
        ChangeState(KrMachineState.Function1);
        KrMachine truck = KrMachineManager.Instance.GetMachine(KrMachine.MachineID.DROVIK_VS_D31_DumperCrane)!;
        // Ends once no digging condition is active any more, which is also when the next talk is
        // awaited.
        DigUntil(static () => !Task<KrConditionDigging>(), truck, MostBuckets);
        Listen("2 good hole");
        DriveHome(truck);
        Listen("4 yard");
        Until(() => Company.HasFinishedMission(KrMissionManager.START_TUTORIAL_ID), "the mission is done", 60);
        while (KrUIManager.ActiveWindow || KrAdministration.CinematicActive) PressPad(A);
        Check(Company.PlayerMoney > money, "the work was paid");
        LookThroughTheOffice();
        Leave();
    }

    private void FoundACompany()
    {
        PressPad(RightShoulder);
        PressPad(A);
        Arrive(ScreenType.StartProfileCreation);
        for (int step = 0; step < 3; step++)
        {
            PressPad(RightShoulder);
            Pass(0.4f);
        }
        PressPad(A);
        AwaitSeat();
    }

    /// <summary>Presses A until nobody has anything more to say.</summary>
    private void Listen(string name)
    {
        Until(static () => KrUIManager.ActiveWindow, $"somebody talks: {name}", 60);
        Pass(0.6f);
        Picture(name);
        // The time of the last press. The loop ends after 1.5 s without a window: if the next one
        // opens 0.9 s after a press, a look every 0.3 s still finds it, and the wait starts again.
        double quiet = Clock.UnscaledNow;
        for (int i = 0; Clock.UnscaledNow < quiet + 1.5f; Pass(0.3f))
        {
            if (!KrUIManager.ActiveWindow) continue;
            // Counts presses only, as rounds without a window skip it; the 60th fails, so an
            // endless talk cannot hang the journey.
            Check(++i < 60, "the talk ends");
            PressPad(A);
            quiet = Clock.UnscaledNow;
        }
    }

    /// <summary>In the machine's menu, which X opens.</summary>
    private void ChangeState(KrMachineState state)
    {
        KrMachine machine = KrMachineManager.CurrentMachine!;
        if (machine.currentMachineState == state) return;
        Until(() => machine.IsStarted, "the engine runs");
        PressPad(X);
        Until(KrUIWindowController.IsContextMenuOpen, "the machine's menu is open", 4);
        Pass(0.3f);
        Push(HeldPad, 1, -1); // the entry on top
        Pass(0.2f);
        PressPad(A);
        // Let go only after A, so that the entry is still pointed at when it is chosen.
        Push(HeldPad, 1, 0);
        Until(() => machine.currentMachineState == state, $"the machine changes to {state}", 15);
    }

    private void DriveHome(KrMachine truck)
    {
        Listen("3 truck");
        GetInto(truck);
        Until(static () => Task<KrConditionMachineTrigger>(), "the way home is shown");
        ChangeState(KrMachineState.Drive);
        // The window that ends the drive is the talk that Play listens to next.
        Drive(static () => KrUIManager.ActiveWindow, 240, Layout.Shared["HomebaseEVO1"].At(0, 8));
    }

    /// <summary>By the list of machines, which the cross opens.</summary>
    private void GetInto(KrMachine machine)
    {
        if (KrMachineManager.CurrentMachine == machine) return;
        Push(HeldPad, 6, -1);
        Pass(0.1f);
        Push(HeldPad, 6, 0);
        Until(static () => KrUIWindowController.IsQuickSelectionActive(), "the list of machines is open", 3);
        Pass(0.5f);
        Picture("3 list");
        string name = machine.data.GetTechnicalName();
        // At most five pushes one way, then five back, stopping at the right row. A machine that
        // is not listed ends the loop too, and the check below reports it.
        for (int i = 0; i < 10 && !IsSelected(name); i++) PushStick(0, i < 5 ? -1 : 1);
        Check(IsSelected(name), $"the stick finds {name}");
        PressPad(A);
        Until(() => KrMachineManager.CurrentMachine == machine && machine.IsStarted && !KrAdministration.GameLoading,
            $"the player sits in {name}", 20);
    }

    private static bool IsSelected(string name)
    {
        // With nothing selected, or something outside the list, row is null and the answer is
        // false.
        SceneObject? selected = EventSystem.Current!.Selected;
        KrUIQuickSelectionItem? row = selected ? selected.GetInParents<KrUIQuickSelectionItem>() : null;
        return row && row.labelName.Content.Contains(name);
    }

    private void LookThroughTheOffice()
    {
        PressPad(Start);
        Arrive(ScreenType.CompanySelection);
        VisitPages(seen, page => Picture($"5 {page}"));
        Console.WriteLine("pages: " + string.Join(", ", seen));
        // Further pages do no harm; only those missing from seen fail, and the message names them.
        Check(office.All(seen.Contains), $"the stick leads to every page, not to {string.Join(", ", office.Except(seen))}");
    }

    private void Leave()
    {
        // From another screen, one Start closes an open menu and the next brings up the company
        // page.
        if (OpenScreen != ScreenType.CompanySelection)
        {
            if (KrUIManager.ActiveMenu) PressPad(Start);
            PressPad(Start);
            Arrive(ScreenType.CompanySelection);
        }
        // Chosen is read after the walk, so the message tells where the stick ended.
        Check(WalkTo("company_leaveShort"), $"the stick comes to the way out, not only to {Chosen}");
        PressPad(A);
        Pass(0.6f);
        PressPad(A);
        Until(static () => !KrAdministration.GameStarted, "the game is left", 20);
        AwaitCompanies();
    }
}
