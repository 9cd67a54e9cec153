/*
 * Plays one scene of work per case with simulated keys and scripted drivers, while the base class
 * records what leaves the mixer. PlayAndListen seats the player, sets music and daytime alike for
 * all cases, then runs the method that the table holds under the case's name. A scene first sets
 * up its machine or mission, calls BeginHere to drop the sound of that, and then acts, noting
 * times through Mark and LoudnessOf. Scenes share the current machine, the running mission, the
 * volumes and the one recording, so the order of steps matters, above all in Mix, which plays
 * several scenes in a row.
 */
using System.Numerics;
using Kr;
using Kr.Content.Sounds.Music;
using Kr.Content.World.TestTrack;
using Kr.Engine;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.Roads;
using Kr.Sound;
using Kr.UI;
using Kr.VisualFx;
using Function = Kr.UI.KrUIContextMenu.ContextMenuFunction;

namespace Journeys;

/// <summary>
/// Recordings for somebody who judges by ear how the game sounds: one file for each trade in out/RecordsTheWork-CASE.wav, with the seconds
/// at which things happen in a text beside it.
/// </summary>
public sealed partial class RecordsTheWork : SoundJourney
{
    /// <summary>
    /// Both are places in the world, with the yard's middle already added. Sit and Put add it
    /// themselves, so these must not be passed to them.
    /// </summary>
    private static readonly Vector3 form = Yard.Middle + new Vector3(15.4f, 0.03f, -14), pile = Yard.Middle + new Vector3(75, 0, 16);

    /// <summary>
    /// The keys are the names of the cases. IsInOpenWorld and BeginHere compare with some of them
    /// as plain text, so a renamed key has to change there too.
    /// </summary>
    private readonly Dictionary<string, Action> trades;

    public RecordsTheWork() => trades = new()
    {
        ["Digging"] = Dig,
        ["Loading"] = LoadATruck,
        ["Tracks"] = DriveOnTracks,
        ["Driving"] = Drive,
        ["Noon"] = Rest,
        ["Rain"] = SitInTheRain,
        ["Street"] = DriveThroughAStreet,
        ["Crowd"] = StandInACrowd,
        ["Crash"] = Crash,
        ["Pouring"] = Pour,
        ["Drilling"] = Drill,
        ["Paving"] = RebuildARoad,
        ["Hall"] = VisitTheHall,
        ["Fireworks"] = Celebrate,
        ["Music"] = PlayMusic,
        ["Mix"] = PlayOn,
    };

    public override bool IsLong => true;

    /// <summary>Rockets go up in tenths of a second.</summary>
    protected override int MostStarts => 12;

    public override IEnumerable<string> Cases => trades.Keys;

    /// <summary>Only there are roads to be rebuilt, and streets with people.</summary>
    protected override bool IsInOpenWorld => Case is "Paving" or "Street" or "Crowd";

    protected override void PlayAndListen()
    {
        TakeTheSeat();
        // Silence is the rule; PlayOn and VisitTheHall turn the music up again themselves.
        KrQualitySettings.MusicVolume = 0;
        KrVisualFxSystem.Instance.SetDaytime(KrPartOfTheDay.Noon, instant: true);
        trades[Case]();
    }

    /// <summary>Some minutes as a player hears them, with music.</summary>
    private void PlayOn()
    {
        KrQualitySettings.MusicVolume = 5;
        // Forget is called directly because BeginHere does nothing in this case.
        Forget();
        Dig();
        Drive();
        Dig();
        Pour();
        Crash();
    }

    /// <summary>What was heard before, while the scene was set, is left out.</summary>
    private void BeginHere()
    {
        // In Mix each scene would otherwise wipe out those before it. Forget still carries the
        // peak over, so a set-up that is dropped counts towards the check of the loudspeakers'
        // limit.
        if (Case != "Mix") Forget();
    }

    private void Dig()
    {
        const int Buckets = 2;
        Sit(KrMachine.MachineID.Ostrin_E49_Excavator, new(63.5f, 0.1f, 10), heading: 0);
        // Mix digs twice with the same excavator, which Sit finds again instead of spawning
        // another. It may still be in its working state, and then gets no second Tab.
        if (Machine.currentMachineState != KrMachineState.Function1) Tap(KeyCode.Tab);
        Until(static () => Machine.currentMachineState == KrMachineState.Function1, "the excavator works");
        var driver = new ExcavatorDriver(Machine, Step);
        driver.Reach(8.3f, 1.5f, -85);
        BeginHere();
        for (int i = 0; i < Buckets; i++)
        {
            // The second bucket goes 0.3 deeper: the first is drawn from 0.9 down to 0.7, the
            // second from 0.6 down to 0.4.
            float height = 0.9f - 0.3f * i;
            LoudnessOf("the bucket digs", () =>
            {
                driver.Reach(8.2f, height, -85);
                driver.Reach(6.2f, height - 0.2f, -110);
                driver.Reach(5.8f, height + 0.4f, -165, 3);
            });
            LoudnessOf("the arm lifts and swings", () =>
            {
                driver.Reach(7, 3.4f, -165);
                driver.Swing(60 + 30 * i);
            });
            Press(KeyCode.RightArrow);
            Mark("the bucket tips");
            // The key stays down until soil is heard to fall. Only a start within the last tenth
            // of a second counts, so the previous bucket's sound can't end the wait. After 4
            // seconds it goes on without one, and nothing fails.
            for (float end = Now + 4; Now < end && !HasBegun("pour_", Now - 0.1f, Now);) Step();
            LoudnessOf("the soil falls", () => Pass(2));
            Release(KeyCode.RightArrow);
            Mark("back to the hole");
            driver.Swing(0);
            driver.Reach(8.3f, 1.5f, -85);
        }
    }

    private void Drive()
    {
        Sit(KrMachine.MachineID.DROVIK_VS_P33_Dumper, new(8, 0.05f, -43.3f), heading: 90);
        BeginHere();
        LoudnessOf("a truck idles", () => Pass(3));
        Press(KeyCode.W);
        LoudnessOf("gathers speed", () => Until(static () => Machine.CurrentSpeed > 60, "the truck is fast", 20));
        LoudnessOf("fast", () => Pass(1.5f));
        Release(KeyCode.W);
        LoudnessOf("brakes", () => Hold(KeyCode.S, 3));
        Put(new(-100, 0.1f, -31), heading: 0);
        LoudnessOf("stands at the foot of a hill", () => Pass(2));
        Press(KeyCode.W);
        // Put counts from the yard's middle but GetPosition from the world's origin, hence the
        // sum. The truck starts at -31 and is on top past 18, a way of 49.
        LoudnessOf("drives up", () => Until(static () => Machine.GetPosition().Z > Yard.Middle.Z + 18, "the truck is on top", 30));
        Release(KeyCode.W);
        LoudnessOf("rolls out on top", () => Pass(3));
    }

    private void Rest()
    {
        Sit(KrMachine.MachineID.Ostrin_E49_Excavator, new(63.5f, 0.1f, 10), heading: 0);
        BeginHere();
        LoudnessOf("an excavator idles", () => Pass(10));
        Machine.DeactivateMachine();
        LoudnessOf("its engine is off", () => Pass(50));
        // Only the last 40 of the 50 seconds are compared, which leaves out the first 10, when the
        // engine has just gone off.
        Console.WriteLine($"likeness of the ears: {LikenessOfEars(40):0.00}");
    }

    /// <summary>The office's front, beside the court.</summary>
    private void Crash()
    {
        const float Wall = 18, RunUp = 9;
        foreach (var id in new[] { KrMachine.MachineID.DROVIK_VS_P33_Dumper, KrMachine.MachineID.Velk_A40_ArticulatedTruck })
        {
            Sit(id, new(-10, 0.05f, -20), heading: 90);
            // Places the truck by its front, so that both have the same run-up whatever their
            // length. With a trigger centred at 0.5 and 8 long, the truck stands at 18 - 0.5 - 4 -
            // 9 = 4.5 and its front at 9, which is 9 short of the wall. Sit has to come first,
            // since the measures are those of the current machine.
            Put(new(Wall - Machine.machineTrigger!.Center.Z - Machine.machineTrigger.Size.Z / 2 - RunUp, 0.05f, -20), heading: 90);
            Pass(1);
            // Only the first truck begins anew, so that both crashes end up in one recording.
            if (id == KrMachine.MachineID.DROVIK_VS_P33_Dumper) BeginHere();
            Mark($"{id} drives at a wall");
            Press(KeyCode.W);
            float last = 0;
            Until(() =>
            {
                // A hit shows as a sudden loss of speed: from 20 to 15 between two checks is 5 and
                // ends the wait, while gathering speed gives a negative loss. The lambda keeps the
                // last speed, so each call moves the comparison on.
                float lost = last - Machine.CurrentSpeed;
                last = Machine.CurrentSpeed;
                return lost > 4;
            }, "the truck hits the office");
            Release(KeyCode.W);
            LoudnessOf("it has hit", () => Pass(1));
            Pass(4);
        }
    }

    private void Pour()
    {
        Accept("Test_Pour_01");
        Sit(KrMachine.MachineID.Ostrin_T66_Mixer_8x6, new(15.4f, 0.05f, -2), heading: 0);
        Machine.GetInChildren<KrConcreteGathererComponent>()!.FillState = 1;
        var driver = new MixerDriver(Machine, Step);
        driver.BackUpTo(form + new Vector3(0, 0, 0.9f), 0);
        BeginHere();
        LoudnessOf("a mixer's drum turns", () => Pass(4));
        ChooseByKeys(KrText.toggleConcretePouring);
        LoudnessOf("concrete falls into a form", () => Pass(12));
        // The same entry opens and closes the chute, so the two choices must stay a pair.
        ChooseByKeys(KrText.toggleConcretePouring);
        LoudnessOf("the chute is closed", () => Pass(3));
        DismissWindows(); // the form may be full, and the mission done
    }

    private void Drill()
    {
        Sit(KrMachine.MachineID.BR_ZE28_RotaryDrill, new(75, 0, 12.05f), heading: 0);
        Tap(KeyCode.Tab);
        Until(static () => Machine.currentMachineState == KrMachineState.Function1, "the rig works", 5);
        Accept("Test_Pile_01");
        var driver = new DrillDriver(Machine, Step);
        // Asked for only after the mission is accepted, and with the mission's own objects let in.
        // The first one found is taken; an empty list would throw here.
        KrCargoObject casing =
            KrCargoManager.Instance.GetCargosById(KrCargoManager.CARGOID_DRILLHEAD, excludeMissionObjects: false)[0].obj!;
        Check(driver.TakeUp(casing), "the hook takes the casing");
        driver.Hoist(driver.HookPosition.Y + 0.8f);
        Check(driver.SetInto(pile, casing), "the casing is let go");
        Pass(2);
        driver.RaiseAll();
        driver.SwingOver(pile);
        BeginHere();
        LoudnessOf("the drive takes a casing", () => driver.Take(casing));
        // The condition never holds, so the drilling is bounded by the 30 alone.
        LoudnessOf("it drills", () => driver.Drill(static () => false, 30));
        LoudnessOf("it rests", () => Pass(3));
    }

    private void RebuildARoad()
    {
        HearTheFirstMission();
        KrMissionManager.CurrentMission!.AbortMission(isReturnToHomescreen: false, null);
        // The next mission is started only when the aborted one is gone and no loading is under
        // way.
        Until(static () => !KrMissionManager.CurrentMission && !KrAdministration.GameLoading, "the first mission waits", 20);
        DismissWindows();
        Check(KrMissionManager.StartMission("Tutorial_50x25_RoadWorks_01"), "the lesson begins");
        BeginHere();
        Work(KrMachine.MachineID.Pelgar_K20_ColdPlaner, Function.Machine_ActivateMilling, "a road is milled off");
        Work(KrMachine.MachineID.Pelgar_F60_AsphaltPaver, Function.Machine_ActivatePaving, "asphalt is laid");
        Work(KrMachine.MachineID.Pelgar_R14_AsphaltCompactor, Function.Machine_ActivateAshpaltCompacting, "it is rolled");
    }

    private void Work(KrMachine.MachineID id, Function function, string what)
    {
        const float Seconds = 20, Away = 15;
        double end = Clock.UnscaledNow + 60;
        // Nothing here seats the player: the loop waits until the lesson has a road to work on, no
        // window is open and the wanted machine is the current one. Windows are answered with okay
        // every half second, and after 60 seconds the check fails with the machine's name.
        for (; !Road || KrUIManager.ActiveWindow || KrMachineManager.CurrentMachineID != id; Pass(0.5f))
        {
            Check(Clock.UnscaledNow < end, $"the work of {id} can begin");
            if (KrUIManager.ActiveWindow) PressOkay();
        }
        if (function == Function.Machine_ActivatePaving)
        {
            RingMenu.Choose(Function.Machine_ExtendPrerequisiteComponents, Step);
            Pass(5);
        }
        RingMenu.Choose(function, Step);
        var driver = new LaneDriver(Machine, Step, Road!.Transform);
        LoudnessOf(what, () => driver.Go(Away, 0, static () => Road, Seconds));
        // Twenty seconds may not finish the road. Skipping what is left of the task lets the
        // lesson move on to the machine that the next call waits for.
        if (Task is { } rest && rest) rest.SkipCondition(null);
        Pass(2);
    }

    /// <summary>
    /// Looked up anew at each use, because the active part of the mission changes as tasks are
    /// done; null when there is no mission, no active part or no road work in it.
    /// </summary>
    private static KrConditionRoadWorks? Task =>
        KrMissionManager.CurrentMission is { } mission && mission.ActiveSubmission is { } part
            ? part.ActiveConditions.OfType<KrConditionRoadWorks>().FirstOrDefault()
            : null;

    private static KrRoadParent? Road => Task is { } task && task ? task.Road : null;

    private void VisitTheHall()
    {
        KrQualitySettings.MusicVolume = 5;
        BeginHere();
        Mark("the company's menu opens");
        Tap(KeyCode.Escape);
        Pass(2);
        ClickOn("hall_title");
        Until(static () => KrAdministration.VehicleHallActive, "the hall is open", LoadingTime);
        LoudnessOf("the vehicle hall", () => Pass(25));
    }

    private void Celebrate()
    {
        BeginHere();
        KrVisualFxSystem.Instance.DoFireWorks(Machine.GetPosition() + new Vector3(30, 0, 30), 15);
        LoudnessOf("fireworks", () => Pass(20));
    }

    /// <summary>Whole pieces as the mixer gets them: those of a site and that behind a plain result, one after the other.</summary>
    private void PlayMusic()
    {
        // Silences the sound effects, so that the pieces are heard without the yard.
        KrSoundManager.Instance.SfxBusVolume = 0;
        SoundSource deck = new SceneObject("Deck").Add<SoundSource>(static source => source.InWorld = 0);
        foreach (var (path, make) in TuneList.All.Where(static piece =>
            piece.Path.Contains("/site/", StringComparison.Ordinal) || piece.Path.EndsWith("/none", StringComparison.Ordinal)))
        {
            BeginHere();
            deck.Clip = make();
            deck.Play();
            LoudnessOf(path, () => Until(() => !deck.IsPlaying, "the piece ends", 600));
            // Each piece gets a file named after the last part of its path, so these parts must
            // differ or a later piece overwrites an earlier one. Save also empties the recording,
            // and so the closing Save of the base class finds nothing to write.
            Save($"{Name}-{path.Split('/')[^1]}");
        }
    }

    private void Accept(string mission)
    {
        Check(KrMissionManager.StartMission(mission), "the mission is accepted");
        // Waits out the loading and dismisses the windows, so that the scene's next keys reach the
        // machine.
        Until(static () => KrMissionManager.IsMissionActive && !KrAdministration.GameLoading, "the mission has begun", 20);
        Pass(3);
        DismissWindows();
    }
}
