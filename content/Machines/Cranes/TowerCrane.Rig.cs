/*
 * Turns the model of a tower crane into a working machine. BuildTemplate gives bodies to the foot,
 * the tower and the trolley, and sets the component that moves a part right after its body: the
 * tower swings, the trolley slides along z. The hook follows, because HurriesTo takes the three
 * components together and AddLooks reaches for the part named Hook. Finish comes last, with the
 * foot as the machine's main object and the tower and trolley as its chain.
 */
using Kr.Localization;

namespace Kr.Content.Machines;

// How tower cranes turn, run out their trolley and lift. Masses and forces are those of one of 14 tonnes.
internal abstract partial class TowerCrane
{
    private const float UsualTonnes = 14;

    private const float TrolleyWay = 21.5f;

    public override KrMachine.MachineClass Class => KrMachine.MachineClass.Crane;

    public override KrMachineType Type => KrMachineType.Stationary;

    public override Bounds Footprint => OnGround(2.25, -2.25, 23, 2.25, Design.Size);

    internal override SceneObject BuildTemplate()
    {
        // The masses below are written for 14 tonnes whatever the crane weighs: 6 + 7 + 0.3 make
        // 13.3 before the hook.
        var rig = new Rigging(this, Design.Size, UsualTonnes);
        rig.AddBody("Foot", KrLayer.M_Body, 6);
        rig.AddBody("Tower", KrLayer.M_CompIgnore, 7);
        KrMovementComponent tower = rig.Swings("Tower", 10, part =>
        {
            part.Swing();
            part.maxSpeed = 0.14f;
            part.speedIncrease = 0.06f;
            part.speedDecrease = 0.16f;
        });
        rig.AddBody("Trolley", KrLayer.M_CompIgnore, 0.3f);
        KrMovementComponent trolley = rig.Slides("Trolley", 11, Vector3.UnitZ, TrolleyWay, part =>
        {
            part.Stick();
            part.BeginsOnTheJib();
            part.maxSpeed = 1.2f;
            part.speedIncrease = 0.6f;
            part.speedDecrease = 1.2f;
            part.limitLerpRange = 0.03f;
            part.checkLongInput = true; // a long way goes faster
            part.longInputLerpRangeMultiplyer = 1;
        });
        // The winch takes its height from the first job in the catalogue row, so a crane must list
        // at least one. The cast drops the fraction: 18.7 would count as 18.
        KrHookComponent hook = rig.AddHook(new Hooks.Winch(Design.Lifts, (int)Row.Jobs[0].workingHeight, Longest: 21,
            Speed: 1.1f) { Apart = 0.34f, Shortest = 1.6f }, 20);
        rig.HurriesTo(hook, tower, trolley);
        AddLooks(rig);
        return rig.Finish<KrStationary>(KrMachineDriveType.Stationary, rig["Foot"],
            machine => machine.transformChains = rig.Chain("Tower", "Trolley"));
    }

    /// <summary>Its driver stands at the load with a radio.</summary>
    private static void AddLooks(Rigging rig)
    {
        rig.LookAtHook(12, aside: 70).defaultForState = true;
        rig.LetGiveWay("Tower"); // the jib is often before the load
        rig["Hook"].Add<KrHookInSight>(static hook => hook.machineState = KrMachineState.Function1);
        rig.LookAtWork(32, fromSide: 60, tilt: 20).defaultForState = false;
        rig.LookAroundLift("View", 42);
    }
}
