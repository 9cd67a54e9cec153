using System.Numerics;
using Kr;
using Kr.Content.World;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.UI;

namespace Journeys;

// What may not happen, whatever is pressed.
public sealed partial class PressesAnything
{
    private const int MinutesBetweenReports = 10;

    private const double Megabyte = 1 << 20;

    /// <summary>
    /// Metres from the middle of the country, over and below its ground, and metres a second, that nothing in the game reaches.
    /// </summary>
    private const float Farthest = 4000, Highest = 700, Deepest = 60, Fastest = 120;

    private readonly List<Needs> needs = [];
    private readonly HashSet<KrUIScreen.ScreenType> screens = [];
    private Dictionary<string, int> kinds = [];
    private double nextLook;

    /// <summary>What the game needs of the computer.</summary>
    /// <param name="Managed">Megabytes, as all of these.</param>
    /// <param name="Process">With <paramref name="Video"/>, where the processor draws.</param>
    /// <param name="Video">Meshes and textures on the GPU.</param>
    private readonly record struct Needs(double Managed, double Process, double Video, int Objects, int OnGpu, int Sounds);

    /// <summary>
    /// Does what a sensible person would: reads windows and agrees, leaves menus, and waits for whatever loads. In the end the game goes
    /// on.
    /// </summary>
    private void FindBack()
    {
        const int MostTries = 120;
        string before = last;
        Gamepads.MoveAxis(HeldPad, 0, 0);
        for (int i = 0; i < MostTries; i++)
        {
            if (App.IsQuitting) ComeAgain();
            if (KrAdministration.GameStarted && KrAdministration.GameRunning && !KrAdministration.GameLoading
                && !KrUIManager.ActiveWindow) return;
            if (KrAdministration.StartMenuActive && !KrUIManager.ActiveWindow && i % 8 == 7) TakeTheSeat();
            else if (i % 3 == 0 && KrUIHighlightHelper.Instance.HighlightedButton) ClickWhatALessonWants();
            else if (KrUIManager.ActiveWindow && i % 4 < 2) Tap(KeyCode.Return); // and twice Escape: some windows have a page within
            else if (!KrAdministration.GameLoading) Tap(KeyCode.Escape);
            Pass(0.8f);
        }
        Picture("no way back");
        Check(false, $"there is a way back to the game from {OpenScreen} with {KrUIManager.ActiveWindow} after {before}; "
            + $"state {KrAdministration.CurrentState}, loading {KrAdministration.GameLoading}, black {KrUIWindowController.IsBlack}, "
            + $"typing {Keyboard.IsTyping}, selected {(EventSystem.Current ? EventSystem.Current!.Selected : null)}, "
            + $"a lesson wants {KrUIHighlightHelper.Instance.HighlightedButton}");
    }

    private void ClickWhatALessonWants() => Click(Middle(KrUIHighlightHelper.Instance.HighlightedButton!));

    /// <summary>The player has left the game and starts it once more.</summary>
    private void ComeAgain()
    {
        StartAgain();
        TakeTheSeat();
    }

    /// <summary>Hours may pass until the journey ends and tells its errors.</summary>
    private void Tell(LogMessage message)
    {
        if (message.Kind is LogKind.Info or LogKind.Warning) return;
        Console.WriteLine($"{Played / 60:0.0} min, after {last}, {message.Kind}: {message.Text}\n{message.Stack}");
    }

    /// <summary>Once a second everything that moves must be somewhere.</summary>
    private void Inspect()
    {
        screens.Add(OpenScreen);
        if (Played < nextLook) return;
        nextLook = Played + 1;
        foreach (Body body in Scenes.FindAll<Body>())
        {
            Vector3 place = body.Transform.Position;
            // Any of it is false for what is no number.
            bool isSomewhere = place.Length() < Farthest && place.Y < Highest && body.Velocity.Length() < Fastest;
            if (isSomewhere && place.Y < Layout.Shared.Ground.HeightAt(place.OnMap()) - Deepest) isSomewhere = false;
            if (isSomewhere) continue;
            string fault = $"{body.Object.Path} is in the world, not at {place} with {body.Velocity.Length():0} m/s, after {last}";
            Pass(0.5f); // tells a leap from something that is flung away
            string later = body ? $"at {body.Transform.Position} with {body.Velocity.Length():0} m/s" : "gone";
            Check(false, $"{fault}; half a second later {later}");
        }
    }

    private void Report()
    {
        bool isDrawn = IsLong && IsSeen;
        if (isDrawn) Picture($"{Played / 60:000}"); // what is new goes to the GPU
        double managed = MeasureMemory();
        int onGpu = isDrawn ? CountOnGpu() : 0;
        Component[] components = [.. Scenes.FindAll<Component>(includeInactive: true)];
        var now = new Needs(managed, Environment.WorkingSet / Megabyte, PictureStatistics.UploadedBytes / Megabyte,
            components.Length, onGpu, SoundMixer.PlayingCount);
        needs.Add(now);
        KrMission? mission = KrMissionManager.CurrentMission;
        KrMachine? driven = KrMachineManager.Instance ? KrMachineManager.CurrentMachine : null;
        string machine = driven ? driven!.data.machineID.ToString() : "";
        Console.WriteLine($"{Played / 60:0} min: {now.Managed:0} MB managed, {now.Process:0} MB in all, {now.Objects} components, "
            + $"{now.OnGpu} of {now.Video:0} MB on the GPU, {now.Sounds} sounds; "
            + $"{machine}, {(mission ? mission!.metaData.missionID : "no mission")}; seen {string.Join(' ', screens)}");
        if (IsLong) TellWhatGrows(components);
        screens.Clear();
    }

    private void TellWhatGrows(Component[] components)
    {
        const int Told = 6;
        Dictionary<string, int> now = components.CountBy(static component => component.GetType().Name).ToDictionary();
        var grown = now.Select(kind => (Name: kind.Key, More: kind.Value - kinds.GetValueOrDefault(kind.Key)));
        Console.WriteLine("   " + string.Join(", ", grown.OrderByDescending(static kind => kind.More).Take(Told)
            .Select(static kind => $"{kind.Name} {kind.More:+0;-0;0}")));
        kinds = now;
    }

    /// <summary>The last hour needs hardly more than the one before.</summary>
    private void CheckThatItLevelsOff()
    {
        const int Hour = 60 / MinutesBetweenReports;
        const double Grown = 1.15, MostMemory = 1500;
        Needs[] before = [.. needs.TakeLast(2 * Hour).Take(Hour)], after = [.. needs.TakeLast(Hour)];
        // Whoever leaves the game and comes back begins with little: what an hour needs at most counts.
        Compare("managed memory", before.Max(static now => now.Managed), after.Max(static now => now.Managed));
        Compare("components", before.Max(static now => now.Objects), after.Max(static now => now.Objects));
        Compare("things on the GPU", before.Max(static now => now.OnGpu), after.Max(static now => now.OnGpu), few: 1);
        // How many ring depends on what stands around the player; one that never ends rings in every count.
        Compare("sounds", before.Min(static now => now.Sounds), after.Min(static now => now.Sounds), few: 5);
        if (IsSeen) return; // the processor draws, and keeps in the process what would be in the graphics card
        double most = needs.Max(static now => now.Process);
        Check(most < MostMemory, $"the process needs {most:0} MB, less than {MostMemory}");

        static void Compare(string what, double was, double isNow, int few = 0) =>
            Check(isNow < was * Grown + few, $"{what} levels off: {was:0} in one hour, {isNow:0} in the next");
    }
}
