/*
 * Drives the game by the buttons and the left stick of a plugged-in gamepad, from the list of
 * companies through the founding, the office and two machines' menus and back to the list. The
 * language is set before the start, and the pad's number is kept in a field that Tap and Push
 * read, so nothing can be pressed before Play has plugged it in. Focus is the shared state: each
 * step counts its pushes from the control that was selected when it began, so a changed layout or
 * order of steps shifts what A will press.
 */
using Kr;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.UI;
using static Kr.UI.KrUIScreen.ScreenType;

namespace Journeys;

/// <summary>
/// In German, on a large screen and with nothing but a gamepad: a company is founded, its machines are looked at, and the game is left.
/// </summary>
public sealed class StartsWithAGamepad : Journey
{
    /// <summary>
    /// Positions of the buttons on the pad, as Gamepads.Code takes them together with the pad's
    /// number.
    /// </summary>
    private const int A = 0, B = 1, X = 2, Y = 3, LeftShoulder = 4, RightShoulder = 5, Start = 7;

    private int pad;

    public override (int Width, int Height) WindowSize => (1920, 1080);

    protected override (int Width, int Height)? OtherSize => (1280, 720);

    protected override void Begin()
    {
        // Stored before the base begins, so that the game can find it when it starts.
        KrPlayerPrefs.SetString("Language", "de");
        base.Begin();
    }

    protected override void Play()
    {
        AwaitCompanies();
        pad = PlugInPad();
        // At the list of companies the shoulder is tried once for the picture; no other page is
        // awaited.
        Tap(LeftShoulder);
        Pass(0.3f);
        See("1-companies");
        Tap(Y);
        Arrive(ProfileSettings);
        See("2-settings");
        Tap(B);
        Arrive(StartProfileSelection);
        FoundACompany();
        LookAtTheFleet();
        UseTheMachinesMenu();
        GetIntoTheNextMachine();
        Leave();
        LookAtTheCompany();
    }

    /// <summary>
    /// The short rest after the press lets the game see the button released. Without it, two taps
    /// of the same button could run into one.
    /// </summary>
    private void Tap(int button)
    {
        Hold(Gamepads.Code(pad, button), 0.05f);
        Pass(0.1f);
    }

    /// <summary>Pushes the left stick once, x to the right and y up.</summary>
    private void Push(int x, int y)
    {
        // The vertical axis counts downwards, so y is turned round: Push(0, -1) sends 1 and moves
        // the choice down.
        Push(pad, 0, x);
        Push(pad, 1, -y);
        Pass(0.1f);
        // Both axes return to the middle, and a pause follows, so that each call is one move and
        // not a stick that is held.
        Push(pad, 0, 0);
        Push(pad, 1, 0);
        Pass(0.15f);
    }

    private void FoundACompany()
    {
        Tap(A);
        Arrive(StartProfileCreation);
        Push(1, 0);
        Tap(A);
        See("3-character");
        Tap(RightShoulder);
        Pass(0.4f);
        See("3-names");
        TypeALetter();
        Tap(RightShoulder);
        Pass(0.4f);
        // One step to the right changes the length of the days. Whether it was taken is checked at
        // the end, when the company runs.
        Push(1, 0);
        See("4-options");
        // One page back and two forward: from the options to the names, to the options again and
        // on to the last page. The option chosen above has to survive this.
        Tap(LeftShoulder);
        Tap(RightShoulder);
        Tap(RightShoulder);
        Pass(0.4f);
        See("5-ready");
        Tap(A);
        Until(() => KrUILoadingScreenController.Instance.CurrentState == KrUILoadingScreenController.ScreenState.Active,
            "the loading screen is shown");
        See("6-loading");
        AwaitSeat();
        Check(KrGameSettings.EconomyDuration == KrGameSettings.KrEconomyDuration.Slower, "the stick has chosen longer days");
        Pass(0.5f);
    }

    /// <summary>There is no keyboard at hand: letters are chosen with the stick.</summary>
    private void TypeALetter()
    {
        KrUIKeyboardWindow letters = KrUIWindowController.Instance.keyboardWindow;
        Tap(A);
        Until(() => letters.IsOpen, "letters are shown", 2);
        Pass(0.4f);
        // This first press takes the letter that is selected when the window opens. The pushes
        // after it count from there.
        Tap(A);
        See("3-letters");
        // Four rows down and one to the right lead to the key that accepts the name; the wait
        // below shows that it was the right one, since the window must close.
        for (int row = 0; row < 4; row++) Push(0, -1);
        Push(1, 0);
        See("3-letters-chosen");
        Tap(A);
        Until(() => !letters.IsOpen, "the name is taken", 2);
        Pass(0.3f);
        See("3-names-typed");
    }

    private void LookAtTheFleet()
    {
        Tap(Start);
        Arrive(CompanySelection);
        See("7-company");
        WalkThroughTheRooms();
        // The walk has ended on the office's first page, where A opens the motor pool.
        Tap(A);
        Arrive(Motorpool);
        Push(1, 0);
        Push(1, 0);
        Push(1, 0);
        Pass(0.5f);
        See("8-motor-pool");
        Tap(RightShoulder);
        Pass(0.3f);
        Tap(B);
        Arrive(CompanySelection);
        Tap(Start);
        Until(() => KrAdministration.GameRunning, "the game goes on", 2);
    }

    /// <summary>Through the tabs of each, and on to the next one.</summary>
    private void WalkThroughTheRooms()
    {
        const int MostTabs = 40;
        int taps = 0;
        var seen = new HashSet<KrUIScreen.ScreenType>();
        // The screen is noted after each tap, so CompanySelection counts only when the ring has
        // come round to it. If it never does, the loop ends after 41 taps: the limit is compared
        // before it is raised, and the first tap comes before any comparison.
        do
        {
            Tap(RightShoulder);
            Pass(0.3f);
            seen.Add(KrUIManager.ActiveMenu!.CurrentScreen!.screenType);
        }
        while (!seen.Contains(CompanySelection) && taps++ < MostTabs);
        KrUIScreen.ScreenType[] rooms =
            [Motorpool, Warehouse, ManagementSelection, BankSelection, ProfileSkills, ProfileSelection, ProfileSettings];
        // Further screens on the way are allowed; only a missing room fails, and the message names
        // those that were seen.
        Check(seen.IsSupersetOf(rooms),
            $"the shoulder leads through all rooms, not only {string.Join(", ", seen)}");
    }

    private void UseTheMachinesMenu()
    {
        KrMachineManager.CurrentMachine!.OpenContextMenu();
        Until(KrUIWindowController.IsContextMenuOpen, "the machine's menu is open", 3);
        // The stick is held slantwise, up and to the left, at almost full reach: 0.7 on both axes
        // makes about 0.99. These calls go straight to the axes, so -0.7 is up here, unlike in
        // Push with two values.
        Push(pad, 0, -0.7f);
        Push(pad, 1, -0.7f);
        Pass(0.2f);
        See("9-machine-menu");
        Push(pad, 0, 0);
        Push(pad, 1, 0);
        // B closes the menu with the stick back in the middle, and the game must go on.
        Tap(B);
        Until(() => KrAdministration.GameRunning, "the game goes on", 2);
    }

    /// <summary>Looks around for whatever has a menu, and chooses in that of another machine.</summary>
    private void GetIntoTheNextMachine()
    {
        // Remembered before the change, as the wait below needs to tell the new machine from the
        // old one.
        KrMachine driven = KrMachineManager.CurrentMachine!;
        Tap(Y);
        Tap(RightShoulder);
        Pass(1);
        See("9-sight");
        Tap(X);
        Until(KrUIWindowController.IsContextMenuOpen, "the other machine's menu is open", 3);
        // The stick stays up while A is pressed, because the part of the ring it points to is the
        // one chosen. It is let go only afterwards.
        Push(pad, 1, -1);
        Pass(0.1f);
        Tap(A);
        Push(pad, 1, 0);
        // While the player changes seats there may be no current machine; the pattern then simply
        // waits on. Being started is asked for too, so the next step does not meet a machine that
        // is still getting ready.
        Until(() => KrMachineManager.CurrentMachine is { } now && now != driven && now.IsStarted,
            "the player sits in the next machine");
        Until(() => KrAdministration.GameRunning, "the game goes on");
    }

    private void Leave()
    {
        Tap(Start);
        Arrive(CompanySelection);
        // The control is selected by name, which spares counting pushes on a page whose focus
        // depends on what was done before. The first A opens the question, the second accepts it.
        Control("company_leaveShort").Select();
        Tap(A);
        Pass(0.6f);
        See("10-leave");
        Tap(A);
        Until(() => !KrAdministration.GameStarted, "the game is left", 5);
        AwaitCompanies();
        See("11-back");
    }

    /// <summary>Details, backups, and the question before a company is deleted.</summary>
    private void LookAtTheCompany()
    {
        Tap(A);
        Arrive(StartProfileDetails);
        See("12-details");
        Tap(B);
        Arrive(StartProfileSelection);
        Tap(X);
        Arrive(StartProfileEditDelete);
        See("13-edit");
        // One step down from the first control lies the list of backups. After B has closed it,
        // two more steps lead to the button that deletes.
        Push(0, -1);
        Tap(A);
        Pass(0.4f);
        See("14-backups");
        Tap(B);
        Pass(0.4f);
        Push(0, -1);
        Push(0, -1);
        Tap(A);
        Pass(0.6f);
        See("15-delete");
        // The question is turned down, so the company stays. The second B leaves the page for the
        // list.
        Tap(B);
        Pass(0.5f);
        Tap(B);
        Arrive(StartProfileSelection);
    }
}
