/*
 * Signal works out indicators and brake lamps anew in each Drive step, while head and tail lamps
 * keep what SwitchFrontLights last set. ShowLamps adds flares to burning lamps, borrowed from a
 * shared pool while the car is near. The two flare lists hold what is on loan, and each flare must
 * go back under the type it was borrowed as.
 */
using Kr.MachineSystem;
using Kr.VisualFx;

namespace Kr.TrafficSystem;

// What the car shows to others: brake lamps, indicators, and head and tail lamps at night.
public sealed partial class TrafficSystemVehicle
{
    private const float IndicatorSeconds = 0.4f, TurnIsShown = 35;

    private static readonly Color tailColor = new(1, 0.2f, 0.2f);

    private readonly List<KrQuellumReference> headFlares = [], tailFlares = [];
    private bool hasFrontLights;

    internal void SwitchFrontLights(bool on)
    {
        hasFrontLights = on;
        lights.SwitchLight(KrVehicleLights.MainLights, on);
        if (beam) beam.Enabled = on;
        // Flares go back at once, but switching on leaves borrowing to ShowLamps, which is told
        // whether the car is near.
        if (!on) ShowLamps(false);
    }

    /// <summary>Gives the burning lamps their flares while somebody is near enough to see them, and looks for what hides those.</summary>
    internal void ShowLamps(bool isNear)
    {
        bool isWanted = isNear && hasFrontLights;
        // Compares wanted with already held, as > binds before !=; when both agree, the pool is
        // left alone.
        if (isWanted != headFlares.Count > 0) SwitchFlares(isWanted);
        foreach (KrQuellumReference flare in headFlares) flare.OnFixedUpdateOcclusion();
        foreach (KrQuellumReference flare in tailFlares) flare.OnFixedUpdateOcclusion();
    }

    private void SwitchFlares(bool on)
    {
        if (on)
        {
            Borrow(headLamps, FlareType.VehicleHeadLight, Color.White, headFlares);
            Borrow(tailLamps, FlareType.VehicleGenericLight, tailColor, tailFlares);
        }
        else
        {
            GiveBack(FlareType.VehicleHeadLight, headFlares);
            GiveBack(FlareType.VehicleGenericLight, tailFlares);
        }
    }

    private static void Borrow(SceneObject[] places, FlareType type, Color tint, List<KrQuellumReference> into)
    {
        foreach (SceneObject place in places)
        {
            // A lamp for which the pool has no usable flare goes without one.
            if (KrQuellumPool.Borrow(type) is not { } flare || !flare) continue;
            flare.Transform.SetParent(place.Transform, keepWorld: false);
            flare.Transform.ResetLocal();
            flare.GlobalTintColor = tint;
            flare.Enabled = true;
            into.Add(flare);
        }
    }

    private static void GiveBack(FlareType type, List<KrQuellumReference> flares)
    {
        foreach (KrQuellumReference flare in flares) KrQuellumPool.GiveBack(type, flare);
        // The emptied head list is what tells ShowLamps that no flares are held.
        flares.Clear();
    }

    /// <summary>Whoever has been pushed aside warns with both indicators.</summary>
    private void Signal()
    {
        // Lit for the first half of each 0.8 s: at 1.0 s the remainder 0.2 is on, at 1.3 s 0.5 is
        // off. The shared clock keeps all cars in step.
        bool isOn = Clock.Now % (2 * IndicatorSeconds) < IndicatorSeconds;
        int turn = isLoose ? 0 : NextTurn;
        lights.SwitchLight(KrVehicleLights.IndicatorLeft, isOn && (isLoose || turn < 0));
        lights.SwitchLight(KrVehicleLights.IndicatorRight, isOn && (isLoose || turn > 0));
        // Drive also sets isBraking below Standing, so a waiting car shows its brake lamps.
        lights.SwitchLight(KrVehicleLights.BrakeLights, isBraking);
    }
}
