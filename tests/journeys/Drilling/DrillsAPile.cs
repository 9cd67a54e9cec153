using System.Numerics;
using Kr;
using Kr.Content.World.TestTrack;
using Kr.Engine;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.Persistence;
using Kr.Scene.Terrain;
using Kr.UI;

namespace Journeys;

/// <summary>
/// A pile, by the player's controls only: the rig raises its mast, sets a casing, takes it and drills. In the middle the player leaves the
/// game and comes back. The full auger is emptied beside the hole, which then goes down to six metres and is filled with concrete.
/// </summary>
public sealed class DrillsAPile : CargoJourney
{
    private const string Trial = "Test_Pile_01";
    private const KrMachine.MachineID Rig = KrMachine.MachineID.BR_ZE28_RotaryDrill;

    /// <summary>From the middle of the rig to its drill.</summary>
    private const float Reach = 3.95f;

    private static readonly Vector3 spot = Yard.Middle + new Vector3(75, 0, 16);

    private readonly List<string> told = [];
    private KrMachine rig = null!;
    private DrillDriver driver = null!;

    public override bool IsLong => true;

    private static T? Task<T>() where T : KrMissionCondition
    {
        KrMission? mission = KrMissionManager.CurrentMission;
        KrSubmission? part = mission ? mission.ActiveSubmission : null;
        return part ? part.ActiveConditions.OfType<T>().FirstOrDefault() : null;
    }

    private static KrConditionDrilling Hole => Task<KrConditionDrilling>()!;

    private static float Depth => spot.Y - KrTerrainManager.GetTerrainHeightAtPosition(spot);

    protected override void Play()
    {
        TakeTheSeat();
        PictureSettings.Apply(PictureLevel.Medium);
        KrUIWindowController.Requested += Note;
        Unfold();
        Accept();
        SetCasing(KrCargoManager.CARGOID_DRILLHEAD, "2 first casing");
        TakeCasing("3 takes it");
        DrillHalf();
        ComeBack();
        driver.Drill(() => Hole.Step == 3, 90);
        Check(Hole.Step == 3, $"the first hole is done, not {Depth:0.00} m deep with step {Hole.Step}");
        Check(!driver.HasCasing, "the drive has let go by itself");
        See("6 first hole");
        Pass(8);
        DismissWindows(); // they tell what comes next
        driver.RaiseAll();
        SetCasing(KrCargoManager.CARGOID_DRILLPIPE, "7 second casing");
        Until(() => Hole.Step == 4, "both casings are one", 5);
        DrillToTheBottom();
        Pour();
        KrUIWindowController.Requested -= Note;
    }

    private void Note(KrUIWindowData window)
    {
        if (window is KrUIMessageWindow.KrUIMessageWindowData message) told.Add(message.messageText);
    }

    private void CheckTold(KrText text)
    {
        Check(told.Contains(text.Translate()), $"the player is told \"{text.Translate()}\", not {string.Join(", ", told)}");
        told.Clear();
    }

    private void CheckNotTold(KrText text) =>
        Check(!told.Contains(text.Translate()), $"the player is not told \"{text.Translate()}\"");

    /// <summary>The rig has come folded, as on a trailer.</summary>
    private void Unfold()
    {
        rig = Take(Rig, spot - new Vector3(0, 0, Reach));
        rig.SetObject(spot - new Vector3(0, 0, Reach), Quaternion.Identity,
            SetObjectParams.ClearReset | SetObjectParams.IgnoreCenterOffset | SetObjectParams.SetTransportPosition,
            ResetObjectType.SetPosition);
        Pass(2);
        See("0 folded");
        driver = new DrillDriver(rig, Step);
        Tap(KeyCode.Tab);
        Until(() => rig.currentMachineState == KrMachineState.Function1, "the rig works", 5);
        ChooseByKeys(KrText.toggleExtension);
        Pass(7);
        Picture("0 rises");
        Until(() => Mast("Mast") < 0.01f && Mast("MastTop") < 0.01f, "the mast stands", 30);
        Pass(2);
        See("1 upright");
    }

    private float Mast(string part) => rig.machineComponents.OfType<KrMovementComponent>().Single(moving => moving.Name == part).state;

    private void Accept()
    {
        Check(KrMissionManager.StartMission(Trial), "the mission is accepted");
        Until(() => Task<KrConditionDrilling>() && !KrAdministration.GameLoading, "the hole can be drilled", 20);
        Pass(3);
        DismissWindows();
    }

    private static KrCargoObject FindCasing(string kind) =>
        KrCargoManager.Instance.GetCargosById(kind, excludeMissionObjects: false)[0].obj!;

    private void SetCasing(string kind, string picture)
    {
        KrCargoObject casing = FindCasing(kind);
        Check(driver.TakeUp(casing), $"the hook takes {kind}");
        driver.Hoist(driver.HookPosition.Y + 0.8f);
        Pass(1);
        See(picture);
        Check(driver.SetInto(spot, casing), "the casing is let go");
        Until(() => Hole.triggers.Count == 0, "the casing stands in its place", 5);
        Pass(1);
        See(picture + " set");
    }

    private KrCargoObject Standing => KrCargoManager.Instance.GetCargoByUID(Hole.connectedCargoObjects[0])!.obj!;

    private void TakeCasing(string picture)
    {
        told.Clear();
        driver.RaiseAll();
        driver.SwingOver(spot + new Vector3(1.6f, 0, 0));
        driver.Tap(KeyCode.Space);
        Check(!driver.HasCasing, "nothing is taken from the side");
        CheckTold(KrText.pipeOutOfLine);
        driver.SwingOver(spot);
        Check(driver.Take(Standing), "the drive takes the casing");
        CheckNotTold(KrText.hud_NothingToLift);
        CheckTold(KrText.DrillingPipeConnected);
        See(picture);
        Tap(KeyCode.Tab);
        Pass(0.5f);
        Check(rig.currentMachineState == KrMachineState.Function1, "the rig doesn't drive off with a casing");
    }

    private void DrillHalf()
    {
        double start = Clock.Now;
        driver.Drill(() => Depth > 1.5f, 60);
        Console.WriteLine($"{Depth:0.00} m after {Clock.Now - start:0.0} s, auger {driver.Auger.CurrentFillAmount:0.00} m³");
        Check(Depth > 1.4f, $"half of the first hole is drilled, not {Depth:0.00} m");
        See("4 drills");
    }

    private void ComeBack()
    {
        Pass(2); // the auger still takes what is above its tip
        float depth = Depth, pipe = Standing.Transform.Position.Y;
        SaveAndLoad();
        rig = KrMachineManager.Instance.GetMachine(Rig)!;
        driver = new DrillDriver(rig, Step);
        Pass(2);
        Check(rig.currentMachineState == KrMachineState.Function1 || driver.HasCasing, "the rig works on");
        CheckNear(depth, Depth, 0.02f, "the hole after coming back");
        CheckNear(pipe, Standing.Transform.Position.Y, 0.03f, "the height of the casing after coming back");
        Check(driver.HasCasing, "the drive still holds the casing");
        See("5 came back");
    }

    private void DrillToTheBottom()
    {
        KrConditionDrilling hole = Hole;
        driver.RaiseAll();
        driver.SwingOver(spot);
        Check(driver.Take(Standing), "the drive takes both casings");
        driver.Drill(() => hole.State != KrMissionConditionState.Active, 120);
        Check(driver.Auger.MaxFillStateReached, $"the auger is full, not {driver.Auger.FillState:0.00} at {Depth:0.00} m");
        CheckTold(KrText.rotaryDrillingUnload);
        See("8 full auger");
        Empty();
        driver.SwingOver(spot);
        Check(driver.Take(Standing), "the drive takes the casings again");
        driver.Drill(() => hole.State != KrMissionConditionState.Active, 120);
        Check(hole.State != KrMissionConditionState.Active, $"the bottom is reached, not {Depth:0.00} m");
        Pass(1);
        See("10 bottom");
        if (driver.HasCasing) driver.Tap(KeyCode.Space);
        driver.RaiseAll();
    }

    private void Empty()
    {
        told.Clear();
        driver.Tap(KeyCode.Space);
        Check(!driver.HasCasing, "the casing is let go");
        CheckNotTold(KrText.hud_NothingToLift);
        Vector3 stood = rig.GetPosition();
        Pass(2);
        CheckNear(0, Vector3.Distance(stood, rig.GetPosition()), 0.05f, "the way that the casing pushes the rig");
        driver.RaiseAll();
        driver.SwingOver(spot + new Vector3(-3.2f, 0, -1.4f));
        double before = Earth(), load = driver.Auger.CurrentFillAmount;
        ChooseByKeys(KrText.rotaryDrillingUnload);
        Pass(0.6f);
        Picture("9 throws off");
        Until(() => driver.Auger.CurrentFillAmount <= 0, "the auger is empty", 15);
        Pass(2);
        Console.WriteLine($"of {load:0.00} m³ on the auger {Earth() - before:0.00} lie on the ground");
    }

    private static double Earth() => KrTerrainManager.terrainGridIds.Sum(static id =>
        KrTerrainManager.terrainGrid[id]!.TopTerrain.GetHeightData().Sum(static height => (double)height))
            * KrTerrainManager.SITE_TERRAIN_RESOLUTION * KrTerrainManager.SITE_TERRAIN_RESOLUTION;

    private void Pour()
    {
        Until(() => Task<KrConditionConcrete>(), "the pile can be poured", 30);
        Pass(2);
        rig.SetObject(Yard.Middle + new Vector3(0, 0.1f, 8), Quaternion.Identity, SetObjectParams.None, ResetObjectType.SetPosition);
        KrMachine mixer = Take(KrMachine.MachineID.Ostrin_T66_Mixer_8x6, spot + new Vector3(0, 0.3f, 13), 0);
        KrConcreteGathererComponent drum = mixer.GetInChildren<KrConcreteGathererComponent>()!;
        KrConcretePouringComponent outlet = mixer.GetInChildren<KrConcretePouringComponent>()!;
        drum.FillState = 1; // as a plant does
        var mixes = new MixerDriver(mixer, Step);
        mixes.SwingChute(0);
        Vector3 end = mixer.MainTransform!.ToLocalPoint(mixes.End);
        Check(mixes.Go(spot + new Vector3(0, 0, 0.5f), 0, end with { Y = 0 }), "the truck backs up to the pile");
        See("11 before pouring");
        ChooseByKeys(KrText.toggleConcretePouring);
        Check(outlet.IsPouring, "it pours");
        for (int i = 0; i < 20 && Task<KrConditionConcrete>(); i++)
        {
            mixes.SwingChute(i % 3 * 10 - 10, 4);
            Pass(1.5f);
            if (i == 1) See("12 pours");
            if (Task<KrConditionConcrete>() && !outlet.IsPouring) ChooseByKeys(KrText.toggleConcretePouring);
        }
        Check(!Task<KrConditionConcrete>(), "the pile is poured");
        Pass(1);
        See("13 pile");
        CheckNear(0, Depth, 0.3f, "the ground over the pile");
    }
}
