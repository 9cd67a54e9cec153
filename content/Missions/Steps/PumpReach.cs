using Kr.Mission;

namespace Kr.Content.Missions;

/// <summary>
/// How far the hose of a concrete pump comes. The first arms stand steep until they are clear of the wall, and the others reach out over
/// the floor.
/// </summary>
/// <param name="Arms">Metres from joint to joint, and from the last one to the tip.</param>
/// <param name="Hose">Metres that hang from the tip.</param>
internal sealed record PumpReach(float[] Arms, float Hose)
{
    /// <summary>Metres between the boom and a wall below it, and between the hose and the boards.</summary>
    private const float CLEAR = 0.9f, OVER_BOARDS = 0.4f;

    /// <summary>Degrees between which the steep arms stand.</summary>
    private const int FLATTEST = 35, STEEPEST = 85, STEP = 5;

    /// <summary>That of the machine in which the player sits, if it is a pump.</summary>
    public static PumpReach? OfPlayer()
    {
        if (KrMachineManager.CurrentMachine is not { } machine || machine.concretePouringComponents is not [var outlet, ..]
            || !outlet.hose || outlet.raycastTransform is not { } tip) return null;
        if (machine.transformChains is not [{ transformChain: [_, .. var joints] }, ..]) return null;
        var arms = new float[joints.Length];
        for (int i = 0; i < arms.Length; i++)
            arms[i] = Vector3.Distance(joints[i].Position, (i + 1 < arms.Length ? joints[i + 1] : tip).Position);
        return new(arms, Vector3.Distance(tip.Position, outlet.Transform.Position));
    }

    /// <summary>Metres from the turret's axis to the farthest place to which the hose comes.</summary>
    /// <param name="up">Metres from the first joint up to the boards.</param>
    /// <param name="wall">Metres from the axis to the wall on which they stand; infinite where there is none.</param>
    public float Over(float up, float wall)
    {
        float farthest = 0;
        for (int steep = 1; steep < Arms.Length; steep++)
            for (int degrees = FLATTEST; degrees <= STEEPEST; degrees += STEP)
                farthest = MathF.Max(farthest, Over(up, wall, steep, float.DegreesToRadians(degrees)));
        return farthest;
    }

    /// <returns>0 where the boom would meet the wall, or doesn't come so high.</returns>
    private float Over(float up, float wall, int steep, float angle)
    {
        float upright = Arms[..steep].Sum(), rest = Arms[steep..].Sum();
        var (sin, cos) = MathF.SinCos(angle);
        float along = upright * cos, high = upright * sin, missing = up + Hose + OVER_BOARDS - high;
        if (missing > rest * sin) return 0; // arms only bend downwards
        float reach = along + MathF.Sqrt(MathF.Max(0, rest * rest - missing * missing));
        if (wall >= reach) return reach;
        float overWall = wall < along ? wall * sin / cos : high + missing * (wall - along) / (reach - along);
        return overWall < up + CLEAR ? 0 : reach;
    }
}
