/*
 * Measures how far a crane on legs brings out its hook, and whether the hook comes down there.
 * Show waits for the working state, then takes one of two ways: a machine with a part named Column
 * unfolds its boom and arm in Unfold, another one runs out its sections and finds the angle in
 * Extend. Both leave the hook where Show can measure it, from the foot to the rope.
 */
using System.Numerics;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.UI;

namespace Journeys;

/// <summary>Stands on its legs, brings the hook of its crane as far out as the data sheet says, and lets it down there.</summary>
public sealed class ReachesWithItsCrane(KrMachine machine, Action step) : Proof(machine, step)
{
    private static readonly Dictionary<KrMachine.MachineID, float> promised = new()
    {
        [KrMachine.MachineID.DROVIK_VS_D31_DumperCrane] = 9,
        [KrMachine.MachineID.Ostrin_T66_FlatbedTruck] = 12,
        [KrMachine.MachineID.DROVIK_VX_TractorCrane_D8] = 17,
        [KrMachine.MachineID.BR_M60_MobileCrane] = 34,
        [KrMachine.MachineID.BR_M300_MobileCrane] = 52,
    };

    protected override bool IsMeant => Machine.hasStabilizer && Machine.GetInChildren<KrHookMovementComponent>();

    private Transform Rope => Machine.GetInChildren<KrHookMovementComponent>()!.Transform;

    protected override void Show(Camera camera)
    {
        SiteField.Put(Machine, 20, Rest);
        Press(KrUIHUDController.KeyState, 0.1f);
        for (int i = 0; i < 1500 && Machine.currentMachineState != KrMachineState.Function1; i++) Step();
        Check(Machine.isStabilized, "it stands on its legs");
        camera("5 on its legs", new(8, 4, 6), new(0, 1.2f, -1));
        float wanted = PromiseOf(Machine, promised);
        string foot = Machine.machineComponents.Any(static part => part.Name == "Column") ? "Column" : "Superstructure";
        if (foot == "Column") Unfold();
        else Extend(wanted);
        Vector3 way = Rope.Position - Part(foot).Transform.Position;
        // Height is left out of the reach: a way of (3, 10, 4) counts as 5 m. The rope's height is
        // kept for the comparison after F was pressed.
        float reach = new Vector2(way.X, way.Z).Length(), high = Rope.Position.Y;
        camera("6 reaches out", new(13, 6, 14), new(0, 3.5f, 0));
        CheckFigure(wanted, reach, "its reach");
        Press(KeyCode.F, 1.5f);
        Check(Rope.Position.Y < high - 0.4f, $"its hook comes down, not by {high - Rope.Position.Y:0.00} m");
    }

    /// <summary>The boom low and the arm level with all its beams out.</summary>
    private void Unfold()
    {
        const float Boom = 30;
        Move(20, new Control(KeyCode.UpArrow, KeyCode.DownArrow, () => 70 - Elevation(Part("CraneBoom"))));
        Move(25, new Control(KeyCode.W, KeyCode.S, () => -70 - Elevation(Part("CraneArm"))));
        // A state of 1 is fully out; the factor turns a missing 0.2 into 20.
        Move(20, new Control(KeyCode.RightArrow, KeyCode.LeftArrow, () => (1 - Part("CraneExtension1").state) * 100));
        // Both controls share one Move, so boom and arm go to 30 and -30 together, after the beams
        // are out.
        Move(20, new Control(KeyCode.UpArrow, KeyCode.DownArrow, () => Boom - Elevation(Part("CraneBoom"))),
            new Control(KeyCode.W, KeyCode.S, () => -Boom - Elevation(Part("CraneArm"))));
    }

    /// <summary>With all sections out the boom is much longer than its reach: the angle brings the hook to where it shall be.</summary>
    private void Extend(float wanted)
    {
        Move(30, new Control(KeyCode.UpArrow, KeyCode.DownArrow, () => 45 - Elevation(Part("Boom"))));
        Move(60, new Control(KeyCode.W, KeyCode.S, () => (1 - Part("BoomSection1").state) * 100));
        float Missing()
        {
            Vector3 way = Rope.Position - Part("Superstructure").Transform.Position;
            return wanted - new Vector2(way.X, way.Z).Length();
        }
        // With 34 m wanted and the hook at 30 m, Missing gives 4 and the control gets 6: the boom
        // goes down and the hook outwards. Past the mark the sign turns, and UpArrow brings it
        // back.
        Move(40, new Control(KeyCode.DownArrow, KeyCode.UpArrow, () => Missing() * 1.5f));
    }
}
