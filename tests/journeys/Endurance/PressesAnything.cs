using System.Globalization;
using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.Persistence;
using Kr.UI;

namespace Journeys;

/// <summary>
/// Somebody presses whatever there is, on keys, mouse and gamepad, in machines, missions, map and menus. Nothing may be flung away, sink or
/// log an error, a sensible person always finds back to the game, and what the game needs of the computer levels off. A short one is part
/// of the tests; the numbered ones take three hours of the game each, or HOURS=12, and only the first of them are drawn. SEED=40 presses
/// other things than those of the number.
/// </summary>
public sealed partial class PressesAnything : Journey
{
    private const string Short = "short";

    private const int LongOnes = 8, DrawnOnes = 2;

    private const int Money = 2_000_000;

    private const int Level = 20;

    private static readonly KeyCode[] keys =
    [
        KeyCode.W, KeyCode.A, KeyCode.S, KeyCode.D, KeyCode.Q, KeyCode.E, KeyCode.R, KeyCode.F, KeyCode.UpArrow, KeyCode.DownArrow,
        KeyCode.LeftArrow, KeyCode.RightArrow, KeyCode.Space, KeyCode.Return, KeyCode.Tab, KeyCode.Escape, KeyCode.Backspace,
        KeyCode.LeftShift, KeyCode.LeftControl, KeyCode.B, KeyCode.C, KeyCode.G, KeyCode.H, KeyCode.I, KeyCode.J, KeyCode.K, KeyCode.L,
        KeyCode.M, KeyCode.N, KeyCode.O, KeyCode.P, KeyCode.T, KeyCode.U, KeyCode.V, KeyCode.X, KeyCode.Y, KeyCode.Z, KeyCode.Digit1,
        KeyCode.Digit2, KeyCode.Digit3, KeyCode.Digit4, KeyCode.Delete, KeyCode.Home, KeyCode.PageUp, KeyCode.F1, KeyCode.F5,
    ];

    /// <summary>With these a machine drives and works.</summary>
    private const int WorkingKeys = 13;

    private Random chance = null!;
    private string last = "nothing";

    public override IEnumerable<string> Cases => [Short, .. Enumerable.Range(1, LongOnes).Select(static i => $"{i}")];

    public override bool IsLong => Case != Short;

    protected override bool IsSeen => !IsLong || int.Parse(Case) <= DrawnOnes;

    protected override bool IsInOpenWorld => true;

    protected override int LongestPlay => 60 + (int)Minutes;

    private float Minutes => IsLong ? 60 * Hours : 3;

    private static int Hours => Wanted("HOURS") ?? 3;

    protected override void Play()
    {
        chance = new Random(IsLong ? Wanted("SEED") ?? int.Parse(Case) : 0);
        if (IsLong) Log.Received += Tell;
        // It begins any mission, not only those that are on offer, and has sold machines that they need.
        foreach (string text in new[] { "is locked. Cancel start of mission", "Could not find machine", "that the player doesn't own" })
            AllowError(text);
        FoundCompany(Level, FirstFour);
        KrProfileManager.ActiveProfile.AdjustPlayerMoney(Money);
        KrAdministration.Instance.LoadGameSceneAsync();
        AwaitSeat();
        KrMachineManager.Instance.BuyAllMachinesDebug(KrEVOStage.EVO1);
        HeldPad = PlugInPad();
        double end = Played + Minutes * 60, nextSeat = 0, nextReport = Played;
        while (Played < end)
        {
            if (Played >= nextReport)
            {
                nextReport += MinutesBetweenReports * 60;
                Report();
            }
            if (Played >= nextSeat)
            {
                nextSeat = Played + 90;
                FindBack();
                GoElsewhere();
            }
            DoAnything();
            Inspect();
        }
        FindBack();
        if (IsLong) CheckThatItLevelsOff();
    }

    private static int? Wanted(string variable) =>
        int.TryParse(Environment.GetEnvironmentVariable(variable), CultureInfo.InvariantCulture, out int wanted) ? wanted : null;

    private T Any<T>(IReadOnlyList<T> things) => things[chance.Next(things.Count)];

    private void DoAnything()
    {
        int dice = chance.Next(100);
        if (dice < 45) HoldKeys(Any(keys[..WorkingKeys]), Any(keys[..WorkingKeys]), chance.NextSingle() * 4);
        else if (dice < 60) HoldKeys(Any(keys), Any(keys), chance.NextSingle() * 0.3f);
        else if (dice < 80) ClickSomething();
        else if (dice < 83) Drag(AnyPlace(), AnyPlace(), chance.NextSingle(), chance.Next(2) == 0 ? KeyCode.MouseLeft : KeyCode.MouseRight);
        else if (dice < 86) Turn(chance.Next(-3, 4));
        else if (dice < 93) PressPad(chance.Next(16));
        else PushAnyStick();
    }

    private void HoldKeys(KeyCode one, KeyCode other, float seconds)
    {
        last = $"{one} and {other}";
        Press(one);
        Press(other);
        Pass(seconds);
        Release(one);
        Release(other);
        Step();
    }

    private Vector2 AnyPlace() => new Vector2(chance.NextSingle(), chance.NextSingle()) * Display.Size;

    private void ClickSomething()
    {
        Selectable[] controls = [.. Selectable.All.Where(static control => control.IsInteractable && control.Object.ActiveInHierarchy)];
        bool isAimed = controls.Length > 0 && chance.Next(4) > 0;
        Selectable? target = isAimed ? Any(controls) : null;
        last = target ? $"a click on {target!.Object.Name} of {OpenScreen}" : "a click somewhere";
        Click(target ? Middle(target!) : AnyPlace(), chance.Next(5) == 0 ? KeyCode.MouseRight : KeyCode.MouseLeft);
    }

    private void Turn(int notches)
    {
        last = "the wheel";
        Mouse.Scroll(new(0, notches));
        Step();
    }

    private void PushAnyStick()
    {
        int axis = chance.Next(10);
        last = $"axis {axis}";
        Push(HeldPad, axis, chance.NextSingle() * 2 - 1);
        Pass(chance.NextSingle() * 2);
        Push(HeldPad, axis, 0);
    }

    /// <summary>
    /// Takes another machine, and now and then goes to another place or begins a mission, so that everything has its turn.
    /// </summary>
    private void GoElsewhere()
    {
        KrMachine.MachineData[] fleet = [.. KrMachineManager.Instance.ActiveMachineData
            .Where(static data => data.ShowInQuickSelection && data.machineInstance)];
        if (fleet.Length > 0 && chance.Next(2) == 0) ChangeTo(Any(fleet).machineInstance!);
        int dice = chance.Next(6);
        if (KrMissionManager.CurrentMission is { } mission)
        {
            if (dice < 3 && mission.ActiveSubmission) mission.SkipCurrentSubmission();
            else if (dice == 3) mission.AbortMission(isReturnToHomescreen: false, null);
            return;
        }
        if (dice == 0) KrMissionManager.StartMission(Any(KrMissionManager.Instance.allMissionMetaDatas).missionID);
        else if (dice == 1)
        {
            KrLocation place = Any(KrLocationManager.Instance.staticLocations.Values.ToArray());
            KrMachineManager.CurrentMachine!.SetToLocation(place, true, false, SetObjectParams.ResetStore, instant: false);
        }
        Step();
    }

    /// <summary>Unlike others, this player may be interrupted by a window, which stops the engine's start, or by a mission.</summary>
    private void ChangeTo(KrMachine machine)
    {
        last = $"the change to {machine.data.machineID}";
        if (machine != KrMachineManager.CurrentMachine) KrMachineManager.Instance.SwitchMachineInstant(machine);
        Until(() => !machine || machine.IsStarted || machine.IsInTransportMode || machine != KrMachineManager.CurrentMachine
            || KrUIManager.ActiveWindow || !KrAdministration.GameRunning, $"the engine of {machine.data.machineID} runs");
    }
}
