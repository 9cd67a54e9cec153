/*
 * Builds the pedestrians and the yard labourers as KrAgent objects. Both go through Build, which
 * switches the rig off and lets Gait pose the limbs from the metres walked. Labourers also get a
 * work pose, and Crews hands them over together with the ways of each yard that has errands.
 */
using Kr.TrafficSystem;

namespace Kr.Content.World.Traffic;

/// <summary>The people of the streets, and those who work in the yards.</summary>
internal static class Walkers
{
    /// <summary>People who work in a yard at once.</summary>
    public const int CrewSize = 6;

    private const int Count = 64;

    private const float Dirt = 0.1f;

    /// <summary>Metres between two points of an errand's way.</summary>
    private const float Spacing = 3;

    /// <summary>
    /// The townspeople take turns by remainder, so a model recurs once the list is through; each
    /// template builds its own walker.
    /// </summary>
    public static IReadOnlyList<Template> Templates() =>
    [
        .. from i in Enumerable.Range(0, Count)
            let kind = i % Look.Townspeople.Length
            select new Template($"Walkers/{kind}", () => Build($"Pedestrian{kind}").Object),
    ];

    /// <summary>
    /// One crew of CrewSize is made for all the yards together, not one for each.
    /// </summary>
    public static KrCrews Crews(SceneObject? parent)
    {
        KrPath[][] yards = [.. from place in AllPlaces.Definitions where place.Errands.Length > 0 select WaysOf(place)];
        return new(yards, [.. Enumerable.Range(0, CrewSize).Select(i => Labourer(i, parent))]);
    }

    /// <summary>
    /// Each errand becomes a straight path of two ends, given in the parcel's own directions and
    /// lifted to its level.
    /// </summary>
    private static KrPath[] WaysOf(Place place)
    {
        Parcel parcel = Layout.Shared[place.Id];
        return Array.ConvertAll(place.Errands, errand =>
            new KrPath([At(errand.Right, errand.Deep), At(errand.ToRight, errand.ToDeep)], Spacing) { stay = errand.Seconds });

        Vector3 At(float right, float deep) => parcel.At(right, deep).At(parcel.Level);
    }

    /// <summary>
    /// The number chooses the model and is passed to Gait.Work, too. The labourer is returned
    /// inactive, so whoever uses him must switch him on.
    /// </summary>
    private static KrAgent Labourer(int number, SceneObject? parent)
    {
        KrAgent labourer = Build($"Labourer{number}");
        ModelRig rig = labourer.Object.Get<ModelRig>()!;
        labourer.work = seconds => Gait.Work(rig, number, seconds);
        if (parent) labourer.Transform.SetParent(parent.Transform, keepWorld: false);
        labourer.Object.SetActive(false);
        return labourer;
    }

    internal static KrAgent Build(string model)
    {
        SceneObject walker = Models.Create(model)!;
        walker.Layer = (int)KrLayer.NPC_Systems;
        ModelRig rig = walker.Get<ModelRig>()!;
        rig.Enabled = false; // the walk poses all limbs
        foreach (MeshRenderer part in walker.GetAllInChildren<MeshRenderer>()) part.Dirt = Dirt;
        Machines.ShadowPlanes.PutBelowFeet(walker);
        // The closure holds this walker's own rig, so each one is posed by its own distance.
        return walker.Add<KrAgent>(agent => agent.walk = metres => Gait.Walk(rig, metres));
    }
}
