/*
 * Proves the reach of a concrete pump by unfolding its boom on the yard's field and measuring it.
 * Show compares the drum first, which needs no movement, then puts the machine down, switches it
 * to its working state, and brings the arms to set elevations one after another. The distance is
 * taken last, in a straight line from the first arm to the hinge lock component.
 */
using System.Numerics;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.UI;

namespace Journeys;

/// <summary>Stretches the boom of a concrete pump as far as the data sheet says.</summary>
public sealed class ReachesWithItsBoom(KrMachine machine, Action step) : Proof(machine, step)
{
    private const float Raised = 50;

    private static readonly Dictionary<KrMachine.MachineID, (float Reach, float Drum)> promised = new()
    {
        [KrMachine.MachineID.BR_KR_ConcretePump] = (20, 9),
        [KrMachine.MachineID.Torrick_Delta_BR_ConcretePump] = (28, 11),
        [KrMachine.MachineID.DROVIK_VS_41M_ConcretePump] = (37, 12),
    };

    protected override bool IsMeant => HasPumpingBoom;

    protected override void Show(Camera camera)
    {
        var (reach, drum) = PromiseOf(Machine, promised);
        CheckFigure(drum, Machine.GetInChildren<KrConcreteGathererComponent>()!.maxFillAmount, "its drum");
        SiteField.Put(Machine, 20, Rest);
        Press(KrUIHUDController.KeyState, 0.1f);
        for (int i = 0; i < 1500 && Machine.currentMachineState != KrMachineState.Function1; i++) Step();
        Check(Machine.isStabilized, "it stands on its legs");
        // The function gives what is still missing: 50 - 20 = 30 is positive and asks for the
        // first key, a negative rest for the second.
        Move(40, new Control(KeyCode.UpArrow, KeyCode.DownArrow, () => Raised - Elevation(Part("PumpArm1"))));
        Stretch("PumpArm2", KeyCode.W, KeyCode.S);
        Stretch("PumpArm3", KeyCode.RightArrow, KeyCode.LeftArrow);
        // Asked by name, as a pump need not have a fourth arm.
        if (Machine.machineComponents.Any(static part => part.Name == "PumpArm4")) Stretch("PumpArm4", KeyCode.R, KeyCode.F);
        float stretched = Vector3.Distance(Part("PumpArm1").Transform.Position,
            Machine.GetInChildren<KrHingeLockComponent>()!.Transform.Position);
        camera("5 stretches its boom", new(18, 6, 16), new(0, 6, 0));
        CheckFigure(reach, stretched, "its reach");
    }

    private void Stretch(string arm, KeyCode more, KeyCode less) => Move(40, new Control(more, less, () => -4 - Elevation(Part(arm))));
}
