using Kr.TrafficSystem;

namespace Kr.Content.World.Traffic;

/// <summary>The people of the streets.</summary>
internal static class Walkers
{
    private const int Count = 64, Kinds = 8;

    private const float Dirt = 0.1f;

    public static IReadOnlyList<Template> Templates() =>
        [.. Enumerable.Range(0, Count).Select(static i => new Template($"Walkers/{i % Kinds}", () => Build(i % Kinds)))];

    private static SceneObject Build(int kind)
    {
        SceneObject walker = Models.Create($"Pedestrian{kind}")!;
        walker.Layer = (int)KrLayer.NPC_Systems;
        ModelRig rig = walker.Get<ModelRig>()!;
        rig.Enabled = false; // the walk poses all limbs
        foreach (MeshRenderer part in walker.GetAllInChildren<MeshRenderer>()) part.Dirt = Dirt;
        walker.Add<KrAgent>(agent => agent.walk = metres => Pedestrian.Walk(rig, metres));
        return walker;
    }
}
