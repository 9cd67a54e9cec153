using Kr.VisualFx;

namespace Kr.Content.World.TestTrack;

/// <summary>Finds the places of lamps for things that stand in no tile.</summary>
public static class Lighting
{
    /// <summary>Adds a lamp at a place in the object's frame.</summary>
    public static void Add(this KrSceneLamps lamps, FlareType kind, Vector3 at, Vector3 towards) =>
        lamps.lamps.Add(new() { flareType = kind, posRot = new(at, Turn.Look(towards)) });

    /// <summary>Adds all lamps of a model. `asOne` is for several lamps on one mast.</summary>
    public static void Add(this KrSceneLamps lamps, FlareType kind, SceneObject? thing, bool asOne = false)
    {
        if (!thing || thing.Get<ModelRig>() is not { } rig) return;
        foreach (var group in rig.Model.Lamps.GroupBy(static lamp => lamp.Part))
        {
            Transform part = rig.Parts[group.Key].Transform;
            if (part.Object.Get<MeshRenderer>() is { } glass) lamps.glasses.Add(glass);
            Vector3 middle = group.Aggregate(Vector3.Zero, static (sum, lamp) => sum + lamp.At) / group.Count();
            foreach (ModelAsset.LampRow lamp in asOne ? group.Take(1) : group)
                lamps.Add(kind, lamps.Transform.ToLocalPoint(part.ToWorldPoint(asOne ? middle : lamp.At)),
                    lamps.Transform.ToLocalDirection(part.ToWorldDirection(lamp.Towards)));
        }
    }
}
