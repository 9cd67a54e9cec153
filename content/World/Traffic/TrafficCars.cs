/*
 * Supplies the traffic system with cars built from the models of the parked ones. Templates lists
 * factories, and each runs Build with its own number. Build creates the model, puts the split
 * meshes of FindLook on it, adds a renderer for the paint alone, and fills in a
 * TrafficSystemVehicle with measures, lamps, beam and sound. The split and joined meshes are kept
 * in a static dictionary, so cars of one model share them, while renderers and lamps belong to the
 * single car.
 */
using Kr.Content.Machines;
using Kr.TrafficSystem;

namespace Kr.Content.World.Traffic;

/// <summary>The cars that drive: the models of the parked ones, with wheels that turn, lamps, and paint that takes any colour.</summary>
internal static class TrafficCars
{
    /// <summary>More than can be on the road at once, so that the player does not always meet the same.</summary>
    private const int Count = 26;

    /// <summary>Cars are washed now and then.</summary>
    private const float Dirt = 0.2f;

    /// <summary>
    /// Model is both the name passed to Models.Create and the key of the shared meshes. Paint must
    /// be the finish that the model's body really wears, since CarPaint.Split uses it to tell paint
    /// from the rest.
    /// </summary>
    private static readonly (string Model, Car Shape, Finish Paint, float Tonnes)[] kinds =
    [
        ("Hatchback", Car.Hatchback, Paints.CarRed, 1.1f), ("Saloon", Car.Saloon, Paints.CarSilver, 1.5f),
        ("Estate", Car.Estate, Paints.CarBlue, 1.6f), ("Offroader", Car.Offroader, Paints.CarGreen, 1.9f),
        ("Van", Car.Van, Paints.CarWhite, 2.2f),
    ];

    /// <summary>
    /// Filled by FindLook on the first car of each model. The meshes in it are shared, so changing
    /// one changes every car of that model.
    /// </summary>
    private static readonly Dictionary<string, Look> looks = [];

    /// <summary>The body without its paint, the paint alone, and both with four wheels in one mesh; each near and far.</summary>
    private sealed record Look((Mesh Near, Mesh Far) Body, (Mesh Near, Mesh Far) Paint, (Mesh Near, Mesh Far) Whole);

    /// <summary>
    /// The kinds take turns: 26 cars over 5 kinds gives six hatchbacks, numbers 0, 5, 10, 15, 20
    /// and 25, and five of each other kind.
    /// </summary>
    public static IReadOnlyList<Template> Templates() =>
        [.. Enumerable.Range(0, Count).Select(static i => new Template($"Traffic/{kinds[i % kinds.Length].Model}", () => Build(i)))];

    /// <summary>
    /// The number picks the kind by remainder and is also passed whole to the sound, so two cars of
    /// one kind still hand over different numbers there.
    /// </summary>
    private static SceneObject Build(int number)
    {
        var (model, shape, finish, tonnes) = kinds[number % kinds.Length];
        SceneObject car = Models.Create(model)!;
        ModelRig rig = car.Get<ModelRig>()!;
        rig.Enabled = false; // nothing on a car hangs between two parts
        SceneObject body = rig["Body"];
        SceneObject[] wheels = [rig["WheelFrontLeft"], rig["WheelFrontRight"], rig["WheelRearLeft"], rig["WheelRearRight"]];
        // This must come before the body's mesh is replaced below, because the first car of a
        // model is split from the mesh that its body still carries.
        Look look = FindLook(model, rig, finish);
        MeshRenderer glass = body.Get<MeshRenderer>()!;
        glass.Mesh = look.Body.Near;
        glass.FarMesh = look.Body.Far;
        // The paint gets a renderer of its own, so that it can be coloured apart from glass and
        // lamps. It copies the body's distances, so both halves change to the far mesh and vanish
        // together.
        MeshRenderer paint = new SceneObject("Paint", body).Add<MeshRenderer>(made =>
        {
            made.Mesh = look.Paint.Near;
            made.FarMesh = look.Paint.Far;
            made.FarDistance = glass.FarDistance;
            made.EndDistance = glass.EndDistance;
            made.Material = glass.Material;
        });
        MeshRenderer[] parts = [glass, paint, .. wheels.Select(static wheel => wheel.Get<MeshRenderer>()!)];
        foreach (MeshRenderer part in parts) part.Dirt = Dirt;
        // The parts stand in the order in which Join puts them together: body, paint, four wheels.
        car.Get<PartedMesh>()!.Set(parts, look.Whole.Near, look.Whole.Far);
        car.Add<TrafficSystemVehicle>(vehicle =>
        {
            // The axles lie at plus and minus Axle from the car's origin, and Tail is negative.
            // With Nose 2, Tail -2 and Axle 1.25 the wheelbase is 2.5 and each overhang 0.75,
            // which add up to the length of 4.
            vehicle.wheelbase = 2 * (float)shape.Axle;
            vehicle.frontOverhang = (float)(shape.Nose - shape.Axle);
            vehicle.rearOverhang = (float)(-shape.Tail - shape.Axle);
            vehicle.size = new((float)shape.Width, (float)shape.Height, (float)(shape.Nose - shape.Tail));
            vehicle.mass = tonnes;
            vehicle.wheelRadius = (float)shape.Wheel;
            vehicle.wheels = Array.ConvertAll(wheels, static wheel => wheel.Transform);
            vehicle.paint = paint;
            vehicle.lampRenderers = [glass];
            vehicle.headLamps = LampsOf(body, LampKind.Head);
            vehicle.tailLamps = LampsOf(body, LampKind.Tail);
            // AddBeam reads wheelbase and frontOverhang, so both must be set by now.
            vehicle.beam = AddBeam(body, vehicle);
            vehicle.m_Sound = Sounds.TrafficSounds.Make(number);
        });
        float tail = (float)shape.Tail, nose = (float)shape.Nose;
        ShadowPlanes.Put(car, new Bounds(new(0, 0, (nose + tail) / 2), new((float)shape.Width, 0, nose - tail)));
        return car;
    }

    /// <summary>
    /// Looks only at direct children of the body, by exact name, such as HeadLamp for
    /// LampKind.Head. Without a match the array is empty.
    /// </summary>
    private static SceneObject[] LampsOf(SceneObject body, LampKind kind)
    {
        var lamps = new List<SceneObject>();
        for (int i = 0; i < body.Transform.ChildCount; i++)
            if (body.Transform.GetChild(i).Object is var child && child.Name == $"{kind}Lamp") lamps.Add(child);
        return [.. lamps];
    }

    /// <summary>Both head lamps light the road as one.</summary>
    private static Lamp AddBeam(SceneObject body, TrafficSystemVehicle vehicle)
    {
        // Half the wheelbase plus the front overhang is the nose, so the lamp hangs 0.4 ahead of
        // it and clear of the body.
        var holder = new SceneObject("Beam", body);
        holder.Transform.SetLocalPose(new(0, 0.7f, vehicle.wheelbase / 2 + vehicle.frontOverhang + 0.4f), Turn.Euler(6, 0, 0));
        return holder.Add<Lamp>(static lamp =>
        {
            lamp.Strength = 120;
            lamp.Range = 38;
            lamp.Cone = 33;
        });
    }

    /// <summary>
    /// The rig is read only when the model is not yet known; later cars get the stored meshes.
    /// </summary>
    private static Look FindLook(string model, ModelRig rig, Finish finish)
    {
        if (looks.TryGetValue(model, out Look? known)) return known;
        MeshRenderer body = rig["Body"].Get<MeshRenderer>()!;
        MeshRenderer wheel = rig["WheelFrontLeft"].Get<MeshRenderer>()!;
        (Mesh Near, Mesh Far) rest = Split(isPainted: false);
        (Mesh Near, Mesh Far) paint = Split(isPainted: true);
        return looks[model] = new(rest, paint, (Join(rest.Near, paint.Near, wheel.Mesh!), Join(rest.Far, paint.Far, wheel.FarMesh!)));

        (Mesh Near, Mesh Far) Split(bool isPainted) =>
            (CarPaint.Split(body.Mesh!, finish, isPainted), CarPaint.Split(body.FarMesh!, finish, isPainted));
    }

    /// <summary>
    /// One wheel mesh, the front left one, serves for all four wheels of the joined mesh.
    /// </summary>
    private static Mesh Join(Mesh body, Mesh paint, Mesh wheel)
    {
        var whole = new Mesh("car");
        PartedMesh.Join([body, paint, wheel, wheel, wheel, wheel], whole);
        return whole;
    }
}
