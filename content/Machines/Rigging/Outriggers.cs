namespace Kr.Content.Machines;

/// <summary>Legs on which a machine stands while it works.</summary>
internal static class Outriggers
{
    /// <summary>A beam that slides out to its right, and the jack at its end, which is the leg.</summary>
    /// <param name="uid">Of the beam; the jack has the next one.</param>
    public static KrMovementComponent AddOutrigger(this Rigging rig, (string Name, float Way, float Tonnes) beam,
        (string Name, float Way, float Tonnes) jack, uint uid)
    {
        rig.AddBody(beam.Name, KrLayer.M_CompIgnore, beam.Tonnes);
        rig.Slides(beam.Name, uid, Vector3.UnitX, beam.Way, part => SetLeg(part, 0.6f));
        return rig.AddLeg(jack, uid + 1, reach: beam.Way, after: 0.95f);
    }

    /// <summary>A leg that slides down.</summary>
    /// <param name="reach">Metres by which its beam has slid out by then.</param>
    /// <param name="after">The beam's state from which on it comes down.</param>
    public static KrMovementComponent AddLeg(this Rigging rig, (string Name, float Way, float Tonnes) leg, uint uid, float reach = 0,
        float after = 0)
    {
        rig.AddBody(leg.Name, KrLayer.M_CompIgnore, leg.Tonnes);
        Transform main = rig.Root.GetInChildren<Body>()!.Transform;
        Vector3 foot = main.ToLocalPoint(rig[leg.Name].Transform.ToWorldPoint(new Vector3(reach, -0.08f, 0) * rig.Size));
        return rig.Slides(leg.Name, uid, -Vector3.UnitY, leg.Way, part =>
        {
            SetLeg(part, 0.22f);
            part.isStabilizer = true;
            part.stabilizerPosition = foot;
            part.parentStateDelay = after;
        });
    }

    /// <summary>The machine stands when all of them do.</summary>
    public static void StandTogether(params KrMovementComponent[] legs)
    {
        foreach (KrMovementComponent leg in legs) leg.connectedStabilizers = Array.FindAll(legs, other => other != leg);
    }

    private static void SetLeg(KrMovementComponent part, float speed)
    {
        part.MovesByItself();
        part.machineState = KrMachineState.Drive;
        part.maxSpeed = speed;
        part.limitLerpRange = 0.06f;
    }
}
