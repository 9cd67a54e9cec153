using Kr;
using Kr.Engine;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Mission;

namespace Journeys;

/// <summary>The lesson on the drilling rig, as far as the first hole.</summary>
public sealed class LearnsToDrill : MissionJourney
{
    private const string Id = "Tutorial_75x50_RotaryDrill_01";
    private const KrMachine.MachineID Rig = KrMachine.MachineID.BR_ZE28_RotaryDrill;

    public override bool IsLong => true;

    private static KrConditionDrilling Hole => Task<KrConditionDrilling>()!;

    protected override void Play()
    {
        BeginAfter(10, [], Id);
        HearOut("1 begins");
        Until(static () => KrMachineManager.CurrentMachine is var rig && rig && rig.data.machineID == Rig, "he sits in the rig", 20);
        KrMachine rig = KrMachineManager.CurrentMachine!;
        Pass(2);
        See("2 folded");
        if (rig.currentMachineState != KrMachineState.Function1) Tap(KeyCode.Tab);
        Until(() => rig.currentMachineState == KrMachineState.Function1, "the rig works", 5);
        ChooseByKeys(KrText.toggleExtension);
        Until(static () => Task<KrConditionDrilling>(), "the hole can be drilled", 30);
        Pass(16);
        See("3 first casing");
        var driver = new DrillDriver(rig, Step);
        KrCargoObject casing = KrCargoManager.Instance.GetFreeCargos(KrCargoManager.CARGOID_DRILLHEAD)[0].obj!;
        Check(driver.TakeUp(casing), "the hook takes the casing");
        Pass(1);
        See("4 takes it");
        Check(driver.SetInto(Hole.Spot, casing), "the casing is let go");
        Until(static () => Hole.Step == 2, "the casing stands in its place", 5);
        driver.RaiseAll();
        driver.SwingOver(Hole.Spot);
        Pass(1);
        See("5 over the casing");
        Check(driver.Take(casing), "the drive takes the casing");
        driver.Drill(static () => Hole.Step == 3, 60);
        Check(Hole.Step == 3, "the first hole is done");
        Pass(4);
        See("6 first hole");
    }
}
