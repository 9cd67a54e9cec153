/*
 * Collects lamp positions and lamp glasses first, then switches them all together when the visual
 * effects system changes between day and night. The Add methods store world poses and renderers;
 * OnFrame compares `isNight` with the system's state and acts when they differ. Flares are
 * borrowed from a pool for the night and handed back at dawn or when the component is disabled.
 */
using System.Numerics;
using Kr.Content.Modelling;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.VisualFx;

namespace Kr.Content.World.TestTrack;

/// <summary>The lamps of a place: they burn from dusk to dawn.</summary>
public sealed class NightLamps : Component, IFrameHook
{
    /// <summary>
    /// World poses, fixed when a lamp is added: moving this object later doesn't move them, and a
    /// lamp added at night gets its flare at the next switch to night.
    /// </summary>
    private readonly List<(FlareType Kind, Vector3 At, Quaternion Rotation)> places = [];
    private readonly List<MeshRenderer> glasses = [];
    /// <summary>
    /// The kind is kept beside its flare because the pool needs both on return.
    /// </summary>
    private readonly List<(FlareType Kind, KrQuellumReference Flare)> lit = [];
    private KrVehicleLightsImplementation? glow;
    private bool isNight;

    /// <summary>Adds a lamp at a place in this object's frame.</summary>
    public void Add(FlareType kind, Vector3 at, Vector3 towards) =>
        places.Add((kind, Transform.ToWorldPoint(at), Turn.Look(Transform.ToWorldDirection(towards))));

    /// <summary>Adds all lamps of a model. `asOne` is for several lamps on one mast.</summary>
    public void Add(FlareType kind, SceneObject? thing, bool asOne = false)
    {
        if (!thing || thing.Get<ModelRig>() is not { } rig) return;
        foreach (var lamps in rig.Model.Lamps.GroupBy(static lamp => lamp.Part))
        {
            Transform part = rig.Parts[lamps.Key].Transform;
            if (part.Object.Get<MeshRenderer>() is { } glass) glasses.Add(glass);
            Vector3 middle = lamps.Aggregate(Vector3.Zero, static (sum, lamp) => sum + lamp.At) / lamps.Count();
            foreach (ModelAsset.LampRow lamp in asOne ? lamps.Take(1) : lamps)
                places.Add((kind, part.ToWorldPoint(asOne ? middle : lamp.At), Turn.Look(part.ToWorldDirection(lamp.Towards))));
        }
    }

    public void OnFrame()
    {
        // Equal values mean nothing has changed, so the rest runs at a switch, and the StreetLamps
        // setting is read just then.
        if (!KrVisualFxSystem.Instance || isNight == (KrVisualFxSystem.Instance.IsDayOrNight == KrVisualFxSystem.DayOrNight.Night)) return;
        isNight = !isNight;
        (glow ??= new(glasses)).SwitchLight(KrVehicleLights.MainLights, isNight);
        if (isNight && KrQualitySettings.StreetLamps) Light();
        else PutOut();
    }

    private void Light()
    {
        foreach (var (kind, at, rotation) in places)
        {
            KrQuellumReference? flare = KrQuellumPool.Borrow(kind);
            if (!flare) continue;
            flare.Transform.SetPose(at, rotation);
            flare.Enabled = true;
            lit.Add((kind, flare));
        }
    }

    private void PutOut()
    {
        foreach (var (kind, flare) in lit)
            KrQuellumPool.GiveBack(kind, flare);
        lit.Clear();
    }

    protected override void OnDisable()
    {
        // With this reset, enabling the component again at night counts as a fresh dusk and
        // relights the lamps.
        isNight = false;
        glow?.SwitchLight(KrVehicleLights.MainLights, false);
        PutOut();
    }
}
