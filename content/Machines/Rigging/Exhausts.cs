/*
 * Hangs a smoke emitter on the part that bears each marked exhaust end, so a model with two marks
 * smokes twice and one without marks gets nothing.
 */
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
        // In the part's own frame: up and, as +Z is ahead, backwards, about 37 degrees from
        // upright; 0.8 and 0.6 give length 1.
        end.Transform.SetLocalPose(at, Turn.Look(new(0, 0.8f, -0.6f)));
        end.Add<KrExhaustComponent>(smoke =>
        {
            smoke.machineState = KrMachineState.Active;
            smoke.isActive = true;
            smoke.minSize = 0.3f;
            smoke.maxSize = 0.55f;
            smoke.minSpeed = 0.9f;
            smoke.maxSpeed = 3.5f;
            smoke.minColor = new(0.42f, 0.42f, 0.45f, 0.07f);
            smoke.maxColor = new(0.22f, 0.22f, 0.23f, 0.34f);
            smoke.minEmission = 10;
            smoke.maxEmission = 30;
            smoke.windMultiplier = 0.5f;
        });
    }
}
