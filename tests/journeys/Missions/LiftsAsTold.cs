using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.UI;
using static Kr.MachineSystem.KrMachine.MachineID;
using Function = Kr.UI.KrUIContextMenu.ContextMenuFunction;

namespace Journeys;

/// <summary>
/// Somebody who has never sat in a drilling rig or a crane does what the hints say, and nothing else, from a place that isn't quite right:
/// both piles of "Ferry on Stilts" get drilled, and its beams and slabs come to lie on them. A tower crane sets the boards of "Grain. Tall.
/// Round." past the silo, and its bucket is filled by mixer, from the street on, and by pump. A truck's own crane lifts over the truck,
/// and sets the walls and trusses of a house, but not the tree on its ridge.
/// </summary>
public sealed partial class LiftsAsTold : MissionJourney
{
    private const string Ferry = "EVOII_Special_50x25_01", Piles = "Piles", Beams = "Beams", Boards = "Boards", Pump = "Pump",
        Mixer = "Mixer", Silo = "EVOII_Industrial_25x25_01",
        Truck = "Truck", Street = "EVOII_Roadworks_Campaign_50x25_03", Walls = "Walls", Trusses = "Trusses", Tree = "Tree",
        House = "EVOI_Residential_25x25_02";

    private const float MostMinutes = 14, Moment = 0.25f, Longest = 5, SeatTurns = 9;

    /// <summary>Metres from the rig to its drill, and from the piles to the site's middle.</summary>
    private const float Reach = 3.95f, Apart = 6, Back = 6;

    /// <summary>Seconds for which nobody stays with a word that leads nowhere.</summary>
    private const float Patience = 30;

    private readonly HashSet<string> pictures = [];

    public override IEnumerable<string> Cases => [Piles, Beams, Boards, Pump, Mixer, Truck, Walls, Trusses, Tree];

    public override bool IsLong => true;

    protected override void Play()
    {
        AwaitCompanies();
        if (Case == Boards) SetBoards();
        else if (Case == Pump) FillByPump();
        else if (Case == Mixer) FillByMixer();
        else if (Case == Truck) SetInTheStreet();
        else if (Case == Walls) SetWalls();
        else if (Case == Trusses) SetTrusses();
        else if (Case == Tree) SetTree();
        else BuildTheFerry();
    }

    private void BuildTheFerry()
    {
        BeginAfter(12, FirstFour, Ferry);
        AwaitWork(Ferry, 0);
        if (Case == Piles) DrillBoth();
        else SetAll();
    }

    private void DrillBoth()
    {
        const float Behind = 2.5f, Beside = 1.2f;
        KrMachine rig = Spawn(BR_ZE28_RotaryDrill, OnSite(-Apart + Beside, Back - Reach - Behind) + Vector3.UnitY / 10, Inwards);
        SitIn(rig.data.machineID);
        TakeWrongCasing(rig);
        DrillOne("first");
        DrillOne("second");
        Until(static () => Task<KrConditionConcrete>(), "the holes can be filled", 30);
        ObeyUntil("out of the hole", static () => Says(Words, KrText.Hint_dealer), static () => "before the concrete");
        Check(!new DrillDriver(rig, Step).HasCasing, "the drill has left the casing in its hole");
    }

    /// <summary>The one that comes later. He is told to set it down, and lets the hook down beside it then.</summary>
    private void TakeWrongCasing(KrMachine rig)
    {
        ObeyUntil("way", static () => Says(Words, KrText.Crane_turnTo), static () => "on the way");
        KrCargoObject wrong = KrCargoManager.Instance.GetFreeCargos(KrCargoManager.CARGOID_DRILLPIPE)
            .MinBy(piece => KrUtil.Distance2d(piece.Position, rig.GetPosition()))!.obj!;
        Check(new DrillDriver(rig, Step).TakeUp(wrong), "the hook takes the wrong casing");
        Until(static () => Says(Words, KrText.Drill_later), "he reads that it comes later");
        HoldWhile(Words, [KeyCode.F]);
        Tap(KeyCode.Space);
        Pass(1);
        HoldWhile(Words, [KeyCode.A, KeyCode.F]);
        See("low hook");
    }

    private void DrillOne(string name)
    {
        Until(static () => Task<KrConditionDrilling>(), "a hole can be drilled", 30);
        KrConditionDrilling hole = Task<KrConditionDrilling>()!;
        ObeyUntil(name, () => hole.State != KrMissionConditionState.Active, () => $"step {hole.Step}, {hole.Progress:0%}");
    }

    private void SetAll()
    {
        SkipPart(static () => IsAt(Ferry, 0), "the piles");
        AwaitWork(Ferry, 1);
        SitIn(Spawn(BR_M60_MobileCrane, OnSite(-1.5f, -3) + Vector3.UnitY / 10, Inwards).data.machineID);
        ObeyUntil("beams", static () => !IsAt(Ferry, 1), static () => $"{Mission!.Progress:0%}");
    }

    private void SetBoards()
    {
        KrMachine.MachineID crane = SetUpCrane();
        SitIn(crane);
        ObeyUntil("boards", static () => Task<KrConditionDeliverObjects>() == null, static () => $"{Mission!.Progress:0%}");
        KrConditionConcrete ring = AwaitRing();
        KrMachine mixer = Spawn(Ostrin_T66_Mixer_8x6, OnSite(3, -14) + Vector3.UnitY / 10, Inwards + 180);
        SitIn(mixer.data.machineID);
        Check(new MixerDriver(mixer, Step).BackUpTo(ConcreteBucket.Transform.Position, Inwards + 180), "the chute ends over the bucket");
        FillBucket(mixer);
        PourBucket(crane, ring);
    }

    private void PourBucket(KrMachine.MachineID crane, KrConditionConcrete ring)
    {
        float before = ring.Progress;
        SitIn(crane);
        Until(static () => !Says(Words, KrText.Crane_seat), "he reads what to do in the crane");
        ObeyUntil("bucket", () => ConcreteBucket.GetFillstate() < 0.1f || ring.State != KrMissionConditionState.Active,
            () => $"{ring.Progress:0%} of the ring");
        Check(ring.Progress > before + 0.2f, "the concrete is in the ring");
        ObeyUntil("empty bucket", static () => Says(Words, KrText.Bucket_mixer), static () => $"{ConcreteBucket.Transform.Position.Y:0}");
        ConcreteBucket.SetFillstate(1); // as before
        Until(static () => !Says(Words, KrText.Bucket_mixer), "he reads that it is full again");
        ObeyUntil("second bucket", () => ring.State != KrMissionConditionState.Active, () => $"{ring.Progress:0%} of the ring");
    }

    /// <summary>From the street, where nothing pours yet, until the hose hangs over the bucket, and away from it again.</summary>
    private void FillByPump()
    {
        SetUpCrane();
        Task<KrConditionDeliverObjects>()!.SkipCondition(null);
        AwaitRing();
        KrMachine pump = Spawn(BR_KR_ConcretePump, OnSite(-3, -17) + Vector3.UnitY / 10, Inwards);
        SitIn(pump.data.machineID);
        FillBucket(pump);
    }

    private KrMachine.MachineID SetUpCrane()
    {
        BeginAfter(12, FirstFour, Silo);
        AwaitWork(Silo, 0);
        SkipPart(static () => IsAt(Silo, 0), "the hole");
        AwaitWork(Silo, 1);
        KrMachine.MachineData crane = Spawn(BR_S81_TowerCrane, OnSite(-9, 9), Inwards).data;
        Until(() => Mission!.craneArea.AddMachineAsCraneAreaMachine(crane), "the crane stands on its pad", 30);
        return crane.machineID;
    }

    private KrConditionConcrete AwaitRing()
    {
        Until(static () => Task<KrConditionConcrete>(), "the ring can be poured", 30);
        DismissWindows();
        return Task<KrConditionConcrete>()!;
    }

    private static KrCargoObject ConcreteBucket =>
        KrCargoManager.Instance.GetCargosById("ConcreteBucket01", excludeMissionObjects: false)[0].obj!;

    /// <summary>Out of a full drum, until he is sent to the crane.</summary>
    private void FillBucket(KrMachine truck)
    {
        truck.concreteGatherer!.FillState = 1;
        Pass(1);
        ObeyUntil($"{truck.data.machineID}", static () => Says(Words, KrText.Crane_seat),
            static () => $"{ConcreteBucket.GetFillstate():0%} of the bucket");
        See("bucket filled");
        Check(ConcreteBucket.GetFillstate() > 0.9f && truck.concreteGatherer.FillState > 0.5f, "it is full, and the drum isn't empty");
    }

    private void ObeyUntil(string name, Func<bool> isDone, Func<string> state)
    {
        double begun = Played, since = Played;
        string last = "", before = "";
        while (!isDone())
        {
            Check(Played < begun + MostMinutes * 60, $"{name} is done in {MostMinutes} minutes, not {state()}");
            Check(Case != Piles || !KrUIManager.ActiveWindow, "no window takes his hands off the levers");
            if (KrUIManager.ActiveWindow) DismissWindows(1);
            string words = Words;
            if (words != last) Console.WriteLine($"{Played - begun,6:0.0} {state()}: {Readable(words)}");
            if (words != last && words.Length > 0)
            {
                if (pictures.Add(name + words)) See($"{name} {pictures.Count:00}");
            }
            if (words != last || state() != before) since = Played;
            Check(Played < since + Patience, $"\"{words}\" leads on, not nowhere for {Patience} s: {state()}");
            last = words;
            before = state();
            Obey(words);
        }
        Console.WriteLine($"{name}: {(Played - begun) / 60:0.0} minutes");
    }

    private void Obey(string words)
    {
        string[] named = ControlsIn(words);
        if (SendsTruck(words)) Manoeuvre(words);
        else if (named.Length == 0 || named[0] == "Views") Pass(Moment); // he likes his view
        else if (named[0] == "Menu") ChooseEntry(words);
        else if (named[0] == "State")
        {
            Tap(KeyCode.Tab);
            Pass(SeatTurns);
        }
        else if (named[^1] == "Hook")
        {
            if (named.Length > 1) HoldWhile(words, [ControlIcons.KeyFor(named[0])]);
            if (Words == words) Tap(KeyCode.Space);
            Pass(2 * Moment);
        }
        else HoldWhile(words, [.. named.Select(ControlIcons.KeyFor)]);
    }

    private void ChooseEntry(string words)
    {
        RingMenu.Choose(Says(words, KrText.Drill_fullEmpty) ? Function.Machine_UnloadDrillingComponent
            : Says(words, KrText.Crane_pour) ? Function.Machine_EnableConcretePouring : Function.Machine_EnableTransportState, Step);
        Pass(2);
    }

    /// <summary>Lets go a moment after he is told something else.</summary>
    private void HoldWhile(string words, KeyCode[] pushed)
    {
        foreach (KeyCode key in pushed) Press(key);
        for (float t = 0; t < Longest && Words == words; t += Moment / 4) Pass(Moment / 4);
        Pass(Moment);
        foreach (KeyCode key in pushed) Release(key);
        Pass(Moment);
    }
}
