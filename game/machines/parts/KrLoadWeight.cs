namespace Kr.MachineSystem;

/// <summary>
/// Makes the body of a truck or trailer heavier by what it carries, so that it sinks on its springs and pulls away more slowly. What is
/// carried has no weight of its own: it is material in a bed, or stands strapped down.
/// </summary>
public sealed class KrLoadWeight : Component
{
    /// <summary>Tonnes of a cubic metre of soil, gravel or sand as it lies in a bed.</summary>
    public const float OfLooseEarth = 1.6f;

    /// <summary>Tonnes; smaller changes are not worth the work.</summary>
    private const float Noticeable = 0.1f;

    private readonly Dictionary<KrMachineComponent, (float Tonnes, float Along)> loads = [];
    private Body body = null!;
    private float ownMass;
    private Vector3 ownMiddle;

    /// <summary>Tells how much lies on a part now, and where its middle is in the world.</summary>
    public static void Set(KrMachineComponent holder, float tonnes, Vector3 middle)
    {
        if (CarrierOf(holder) is not { } carrier || !carrier) return;
        KrLoadWeight? weight = carrier.Get<KrLoadWeight>();
        if (!weight)
        {
            if (tonnes < Noticeable) return;
            weight = carrier.Object.Add<KrLoadWeight>(w => w.Remember(carrier));
        }
        weight.Put(holder, tonnes, middle);
    }

    /// <summary>
    /// The body on the wheels: a bed that tips would be thrown about by its joint if it were as heavy as its load.
    /// </summary>
    private static Body? CarrierOf(KrMachineComponent holder)
    {
        Body? carrier = holder.GetInParents<Body>();
        while (carrier && carrier.Get<KrMovementComponent>() && carrier.Get<ConfigurableJoint>() is { } joint)
            carrier = joint.ConnectedBody;
        return carrier;
    }

    private void Remember(Body carrier)
    {
        body = carrier;
        ownMass = carrier.Mass;
        ownMiddle = carrier.CenterOfMass;
    }

    private void Put(KrMachineComponent holder, float tonnes, Vector3 middle)
    {
        if (MathF.Abs(loads.GetValueOrDefault(holder).Tonnes - tonnes) < Noticeable && tonnes > 0) return;
        if (tonnes > 0) loads[holder] = (tonnes, body.Transform.ToLocalPoint(middle).Z);
        else if (!loads.Remove(holder)) return;
        float sum = ownMass, along = ownMass * ownMiddle.Z;
        foreach ((float load, float at) in loads.Values)
        {
            sum += load;
            along += load * at;
        }
        body.Mass = sum;
        // The load's height is left out: a full truck should not fall over in a bend that an empty one takes.
        body.CenterOfMass = ownMiddle with { Z = along / sum };
    }
}
