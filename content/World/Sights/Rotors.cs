using Kr.Content.World.Buildings;

namespace Kr.Content.World.Sights;

/// <summary>Blades and sails of the landmarks: seen from afar, and never still.</summary>
internal static class Rotors
{
    /// <summary>Degrees by which each one is ahead of the last, or all would turn in step.</summary>
    private const float Ahead = 37;

    /// <summary>By the landmark's model, with the hub's place on it.</summary>
    private static readonly Dictionary<string, (Vector3 Hub, Lazy<Structure> Look)> rotors = new()
    {
        ["WindTurbine"] = (new(0, 73.2f, 4), new(static () => new Structure("Turbine blades", Landmarks.TurbineBlades))),
        ["Windmill"] = (new(0, 14.2f, 5), new(static () => new Structure("Windmill sails", Landmarks.WindmillSails))),
    };

    public static void PutUp(SceneObject world)
    {
        for (int i = 0; i < Plan.Landmarks.Length; i++)
        {
            Landmark mark = Plan.Landmarks[i];
            if (!rotors.TryGetValue(mark.Model, out (Vector3 Hub, Lazy<Structure> Look) rotor)) continue;
            foreach (Thing thing in Layout.Shared.Lots.Things.At(new(mark.X, mark.Z)))
                if (thing.Item.Name == mark.Model) PutUp(world, thing, rotor.Hub, rotor.Look.Value, i * Ahead);
        }
    }

    private static void PutUp(SceneObject world, in Thing landmark, Vector3 hub, Structure look, float turned)
    {
        var rotor = new SceneObject(look.Name, world);
        rotor.Transform.SetPose(Vector3.Transform(GameAxes.Turned(hub), landmark.Matrix), landmark.Turn * Turn.Euler(turned, 0, 0));
        rotor.Add<MeshRenderer>(renderer =>
        {
            renderer.Mesh = look.Near;
            renderer.FarMesh = look.Far;
            renderer.FarDistance = 120;
            renderer.Material = Models.Material;
        });
        rotor.Add<Rotor>();
    }
}
