using System.Numerics;
using Kr.Content.Modelling;
using Kr.Engine;
using Kr.MachineSystem;

namespace Kr.Content.Machines;

/// <summary>Lets smoke out of a machine's exhaust pipes.</summary>
internal static class Exhausts
{
    /// <summary>The model marks their ends.</summary>
    public static void AddExhaust(this Rigging rig)
    {
        foreach (var (part, mark) in rig.Model.MarksOf(Form.ExhaustEnd)) AddSmoke(part, mark.Middle);
    }

    private static void AddSmoke(SceneObject part, Vector3 at)
    {
        var end = new SceneObject("Exhaust", part);
        end.Transform.SetLocalPose(at, Turn.Look(new(0, 0.8f, -0.6f)));
        end.Add<KrExhaustComponent>(smoke =>
        {
            (smoke.machineState, smoke.isActive) = (KrMachineState.Active, true);
            (smoke.minSize, smoke.maxSize, smoke.minSpeed, smoke.maxSpeed) = (0.3f, 0.55f, 0.9f, 3.5f);
            (smoke.minColor, smoke.maxColor) = (new(0.42f, 0.42f, 0.45f, 0.07f), new(0.22f, 0.22f, 0.23f, 0.34f));
            (smoke.minEmission, smoke.maxEmission, smoke.windMultiplier) = (10, 30, 0.5f);
        });
    }
}
