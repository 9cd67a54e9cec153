/*
 * Lends each lamp of a machine a flare from KrQuellumPool and shows or hides it by the light bits
 * of its group. SetupGroups ties places, bits, flare type and tint together and has to run before
 * FixedUpdateComponent. After that SetupFlares fills the empty slots, EnableFlares switches what
 * is in them, and ReturnFlares empties them again, also when the machine is destroyed. They share
 * the Flares arrays of the groups, where a null slot means a lamp without a flare.
 */
using Kr.VisualFx;

namespace Kr.MachineSystem;

// The flare of each lamp, borrowed from the pool while the machine is in use.
public partial class KrLightsWrapperComponent
{
    private sealed record Group(KrVehicleLights Bits, FlareType Type, Color Tint, SceneObject[] Places)
    {
        /// <summary>
        /// Runs parallel to Places: Flares[i] belongs to Places[i].
        /// </summary>
        public readonly KrQuellumReference?[] Flares = new KrQuellumReference?[Places.Length];
    }

    private static readonly Color brakeLightColor = new(1, 0.2f, 0.2f), backupLightColor = new(0.6f, 0.6f, 0.6f),
        indicatorLightColor = new(0.48f, 0.345f, 0.19f);

    /// <summary>Places of the lamps by their kind; each shines along its forward axis.</summary>
    public SceneObject[] headlightPosition = [], taillightPosition = [], brakeLightPosition = [], backupLightPosition = [],
        indicatorLeftPosition = [], indicatorRightPosition = [], indicatorLeftRedPosition = [], indicatorRightRedPosition = [],
        specialLightPosition = [];

    /// <summary>Places of the beacons, which turn.</summary>
    public SceneObject[] rotatingLightPosition = [];

    private Group[] groups = [];
    private int groupToTest;

    /// <summary>
    /// Head and tail lamps share the MainLights bit, so they switch together and differ only in
    /// flare and tint. Special1 has to stay last, since Pulse takes groups[^1].
    /// </summary>
    private void SetupGroups() => groups =
    [
        new(KrVehicleLights.MainLights, FlareType.VehicleHeadLight, Color.White, headlightPosition),
        new(KrVehicleLights.MainLights, FlareType.VehicleGenericLight, brakeLightColor, taillightPosition),
        new(KrVehicleLights.RotatingLight, FlareType.VehicleRotatingLight, Color.White, rotatingLightPosition),
        new(KrVehicleLights.BrakeLights, FlareType.VehicleGenericLight, brakeLightColor, brakeLightPosition),
        new(KrVehicleLights.BackupLights, FlareType.VehicleGenericLight, backupLightColor, backupLightPosition),
        new(KrVehicleLights.IndicatorLeft, FlareType.VehicleGenericLight, indicatorLightColor, indicatorLeftPosition),
        new(KrVehicleLights.IndicatorRight, FlareType.VehicleGenericLight, indicatorLightColor, indicatorRightPosition),
        new(KrVehicleLights.IndicatorLeft, FlareType.VehicleGenericLight, brakeLightColor, indicatorLeftRedPosition),
        new(KrVehicleLights.IndicatorRight, FlareType.VehicleGenericLight, brakeLightColor, indicatorRightRedPosition),
        new(KrVehicleLights.Special1, FlareType.LoaderCraneLight, Color.White, specialLightPosition),
    ];

    public void SetupFlares()
    {
        foreach (Group group in groups)
            for (int i = 0; i < group.Places.Length; i++)
            {
                // A filled slot is left alone, so a second call borrows nothing twice; a slot for
                // which the pool gave nothing is tried again on the next call.
                if (group.Flares[i]) continue;
                KrQuellumReference? flare = KrQuellumPool.Borrow(group.Type);
                if (!flare) continue;
                flare.Transform.SetParent(group.Places[i].Transform, keepWorld: false);
                flare.Transform.SetLocalPose(Vector3.Zero, Quaternion.Identity);
                flare.GlobalTintColor = group.Tint;
                group.Flares[i] = flare;
            }
    }

    public void ReturnFlares()
    {
        foreach (Group group in groups)
            for (int i = 0; i < group.Flares.Length; i++)
            {
                KrQuellumPool.GiveBack(group.Type, group.Flares[i]);
                group.Flares[i] = null;
            }
    }

    public void EnableFlares(KrVehicleLights mask)
    {
        // The mask is the whole state and not a change: a flare whose group shares no bit with it
        // goes dark.
        foreach (Group group in groups)
            foreach (KrQuellumReference? flare in group.Flares)
                if (flare) flare.Enabled = (mask & group.Bits) != 0;
        SwitchBeams();
    }

    /// <summary>One group in each step looks for what hides its flares.</summary>
    public override void FixedUpdateComponent()
    {
        // With ten groups each has its turn once in ten steps, which spreads the cost of the test.
        groupToTest = (groupToTest + 1) % groups.Length;
        foreach (KrQuellumReference? flare in groups[groupToTest].Flares)
            if (flare && flare.Enabled) flare.OnFixedUpdateOcclusion();
    }

    private void SwitchBeams()
    {
        foreach (Lamp beam in beams) beam.Enabled = machineActive && HeadlightsEnabled;
    }

    private void Pulse()
    {
        // The sine is brought from -1..1 to 0..1 before the power is taken, so a sine of 0 gives
        // 0.5, or 0.25 with an exponent of 2.
        float brightness = MathF.Pow(0.5f * MathF.Sin((float)Clock.Now * specialLightPulseSpeed) + 0.5f, specialLightPulseExponent);
        foreach (KrQuellumReference? flare in groups[^1].Flares)
            if (flare) flare.GlobalBrightness = brightness;
    }

    /// <summary>The flares outlive their machine.</summary>
    public override void OnSelfDestruct() => ReturnFlares();
}
