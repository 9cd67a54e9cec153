/*
 * Drives a machine's lamps from its state and motion. The light bits are held by lights, which
 * InitComponent makes with EnableFlares as its callback; flares and beams follow those bits.
 * OnMachineStateChange borrows the flares when the machine becomes active and returns them when it
 * no longer is, while UpdateComponent sets brake, reversing and indicator lights anew on each call
 * and turns the beacons. The lit place and the cab light are global shader values, so both methods
 * write them just for the player's current machine. OnStore and OnRestore carry the bits through a
 * saved game.
 */
using Kr.Persistence;
using Kr.Shading;
using Kr.VisualFx;

namespace Kr.MachineSystem;

/// <summary>A machine's lamps: head, tail, brake and reversing lights, indicators, beacons.</summary>
public class KrLightsWrapperComponent : KrMachineComponent
{
    /// <summary>Renderers whose lamp glass lights up.</summary>
    public MeshRenderer[] renderers = [];

    /// <summary>Lights that fall on the world while the main lights are on. One serves for several lamps side by side.</summary>
    public Lamp[] beams = [];

    /// <summary>Seconds between two changes of the indicators.</summary>
    public float flasherInterval = 0.4f;

    /// <summary>Degrees a second about the beacon's own axes.</summary>
    public Vector3 rotateSpeed = new(0, 300, 0);

    /// <summary>States in which the main lights shine backwards, as on a machine that works behind itself.</summary>
    [Unused] public KrMachineState lightConeToBackMachineState;

    /// <summary>Metres from the machine to the middle of what its main lights fall on.</summary>
    public float lightConePositionOffset = 16;

    /// <summary>
    /// The two are tested differently: the special lights need all bits of their state, so 0 lights
    /// them in each active state, while one shared bit is enough for the reversing lights, so 0
    /// adds nothing.
    /// </summary>
    public KrMachineState specialLightMachineState, backupLightsAdditionalmachineState;

    [Unused] public bool specialLightPulse;
    public float specialLightPulseSpeed = 1, specialLightPulseExponent = 1;

    /// <summary>Where no light falls.</summary>
    private static readonly Vector3 nowhere = new(9001, 9002, 9003);

    private Vector3 litPlace = nowhere;
    private KrVehicleLightsImplementation? lights;
    private bool machineActive, hazzardFlasherOn;
    private float flasherTimer;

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

    public KrLightsWrapperComponent() => componentOrder = 65000;

    public bool HasRotatingLights => rotatingLightPosition.Length > 0;

    public bool HeadlightsEnabled => LightIsEnabled(KrVehicleLights.MainLights);

    public bool RotatingLightsEnabled => LightIsEnabled(KrVehicleLights.RotatingLight);

    public override void InitComponent()
    {
        // If EnableFlares is called while the constructor runs, it finds no groups yet, and
        // LightIsEnabled gives false as long as lights is null.
        lights = new KrVehicleLightsImplementation(renderers, EnableFlares);
        SetupGroups();
        SwitchBeams();
    }

    public bool LightIsEnabled(KrVehicleLights bits) => lights is not null && lights.IsEnabled(bits);

    public void EnableLights(KrVehicleLights bits, bool on) => lights?.SwitchLight(bits, on);

    public void ToggleHeadLights()
    {
        // Read once and passed on, so that a towed machine takes the same setting instead of
        // reversing its own.
        bool on = !HeadlightsEnabled;
        EnableLights(KrVehicleLights.MainLights, on);
        EnableConnectedLights(KrVehicleLights.MainLights, on);
        ForgetNightWithoutLights();
    }

    public void ToggleRotatingLights() => EnableLights(KrVehicleLights.RotatingLight, !RotatingLightsEnabled);

    /// <summary>Switches the lights of a towed machine.</summary>
    public void EnableConnectedLights(KrVehicleLights bits, bool on)
    {
        // Reaches one machine down the line: EnableLights on the towed one doesn't pass the change
        // on.
        if ((machine.currentCouplingState & KrCouplingState.Active) == 0 || !machine.HasConnectedPassiveCoupling) return;
        if (machine.ConnectedPassiveMachine!.LightsWrapper is { } towed) towed.EnableLights(bits, on);
    }

    /// <summary>The cab is lit while the main lights of the player's machine are on.</summary>
    public static void SetInteriorLights(bool on) => ShaderGlobals.Values.Set(KrShaderIdCache._InteriorLight, on ? 1 : 0);

    public override void OnMachineStateChange(KrMachineState lastState, KrMachineState newState)
    {
        // Drive, Function1 and Function2 count as active (2 + 4 + 8 = 14), so a change from Drive
        // to Function1 leaves the flares where they are, while Off (1) gives them back.
        bool active = (newState & KrMachineState.Active) != 0;
        if (active != machineActive) Activate(active, newState);
        if (active) EnableLights(KrVehicleLights.Special1, (newState & specialLightMachineState) == specialLightMachineState);
        // The values below are shared by all machines: another machine that is switched off
        // mustn't darken the player's.
        if (newState != KrMachineState.Off || KrMachineManager.CurrentMachine != machine) return;
        TellLitPlace(nowhere);
        SetInteriorLights(false);
    }

    private void Activate(bool active, KrMachineState newState)
    {
        // Set first, because EnableFlares ends in SwitchBeams, which reads it.
        machineActive = active;
        if (active)
        {
            SetupFlares();
            // SetupFlares gives borrowed flares a place and a tint but doesn't switch them, so the
            // present bits are applied here.
            EnableFlares(lights!.LightState);
            ForgetNightWithoutLights();
            if ((newState & KrMachineState.Drive) == 0)
                EnableLights(KrVehicleLights.BrakeLights | KrVehicleLights.BackupLights | KrVehicleLights.IndicatorLeft
                    | KrVehicleLights.IndicatorRight, false);
        }
        else ReturnFlares();
        SwitchBeams();
    }

    public override void UpdateComponent()
    {
        if (KrKeys.WentDown(KeyCode.L) && KrAdministration.GameRunning && KrMachineManager.CurrentMachine == machine) ToggleHeadLights();
        bool isReversing = machine.IsInReverse;
        // Lights the reversing lamps of a machine that isn't reversing, too, but only together
        // with the main lights.
        bool works = HeadlightsEnabled && (machine.currentMachineState & backupLightsAdditionalmachineState) != 0;
        EnableLights(KrVehicleLights.BrakeLights, machine.IsBraking);
        EnableLights(KrVehicleLights.BackupLights, works || isReversing);
        Flash(isReversing);
        if (KrMachineManager.CurrentMachine == machine)
        {
            TellLitPlace(FindLitPlace(works));
            SetInteriorLights(HeadlightsEnabled);
        }
        // Scaled by the frame time: 300 degrees a second and a frame of 0.02 s give 6 degrees. The
        // flare is a child of the beacon's place and turns with it.
        Vector3 turn = rotateSpeed * Clock.Delta;
        foreach (SceneObject beacon in rotatingLightPosition) beacon.Transform.LocalRotation *= Turn.Euler(turn);
        if (specialLightPulse) Pulse();
    }

    /// <summary>The place that the player's main lights fall on, for the shaders.</summary>
    private Vector3 FindLitPlace(bool works)
    {
        const float BehindMachine = 12;
        if (!HeadlightsEnabled || KrAdministration.MapActive) return nowhere;
        bool shinesBack = lightConeToBackMachineState != 0
            && (machine.currentMachineState & lightConeToBackMachineState) == lightConeToBackMachineState;
        // There are three outcomes: 16 m ahead by default, 12 m behind while it works there, or,
        // when the state shines back but works is false, the last place found, which then stays
        // fixed in the world.
        if (!shinesBack) litPlace = Transform.Position + Transform.Forward * lightConePositionOffset;
        else if (works) litPlace = Transform.Position - Transform.Forward * BehindMachine;
        return litPlace;
    }

    private static void TellLitPlace(Vector3 place) =>
        ShaderGlobals.Values.Set(KrStandardShader.PlayerHeadLightPosID, new Vector4(place, 0));

    /// <summary>Blinks the indicators; a machine that reverses warns with all of them.</summary>
    private void Flash(bool isReversing)
    {
        // With frames of 0.15 s and an interval of 0.4 s the sum reaches 0.45 on the third frame
        // and the lamps change; the count then starts from 0, without the 0.05 left over. Lit and
        // dark phases each last one interval.
        if (!isReversing) hazzardFlasherOn = false;
        else if ((flasherTimer += Clock.Delta) > flasherInterval)
        {
            hazzardFlasherOn = !hazzardFlasherOn;
            flasherTimer = 0;
        }
        EnableLights(KrVehicleLights.IndicatorLeft | KrVehicleLights.IndicatorRight, hazzardFlasherOn);
    }

    public override void OnStore()
    {
        KrLightsPersitence record = new();
        componentData = record;
        base.OnStore();
        record.lightState = (int)lights!.LightState;
    }

    public override void OnRestore()
    {
        base.OnRestore();
        // Needs lights, so InitComponent has to run before. The number is cast straight back into
        // bits, which makes the values of KrVehicleLights part of the saved format. With a profile
        // version not above 0.7 the lights keep what they have.
        if (componentData is KrLightsPersitence record && KrProfileManager.ActiveProfile.ProfileVersion > 0.7f)
            lights!.SetLight((KrVehicleLights)record.lightState);
        ForgetNightWithoutLights();
    }

    private void ForgetNightWithoutLights()
    {
        // Clears the flag for whichever machine has its main lights on; with them off the flag
        // stays as it was.
        if (HeadlightsEnabled) KrVisualFxSystem.nightWithoutLights = false;
    }

    // The flare of each lamp, borrowed from the pool while the machine is in use.

    private sealed record Group(KrVehicleLights Bits, FlareType Type, Color Tint, SceneObject[] Places)
    {
        public readonly KrQuellumReference?[] Flares = new KrQuellumReference?[Places.Length];
    }

    /// <summary>
    /// Meant to run while no flares are borrowed: new groups start with empty slots, and flares
    /// held by the old ones could no longer be returned.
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
                // Empty slots are handed over too, so GiveBack gets null for them. Clearing the
                // slot keeps a returned flare from being switched from here and lets SetupFlares
                // fill it again.
                KrQuellumPool.GiveBack(group.Type, group.Flares[i]);
                group.Flares[i] = null;
            }
    }

    public void EnableFlares(KrVehicleLights mask)
    {
        foreach (Group group in groups)
            foreach (KrQuellumReference? flare in group.Flares)
                if (flare) flare.Enabled = (mask & group.Bits) != 0;
        // The beams read the main light bit from lights and not from mask, so lights must already
        // hold the new state when it calls back.
        SwitchBeams();
    }

    /// <summary>One group in each step looks for what hides its flares.</summary>
    public override void FixedUpdateComponent()
    {
        // Counts on before it tests, so the first step takes group 1. The groups must be set up by
        // then, as a remainder by a length of 0 throws.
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
        // A higher exponent shortens the bright part: a sine of 0 gives 0.5 with exponent 1 and
        // 0.125 with 3. The speed is in radians a second, so 1 means a pulse about every 6.3 s.
        float brightness = MathF.Pow(0.5f * MathF.Sin((float)Clock.Now * specialLightPulseSpeed) + 0.5f, specialLightPulseExponent);
        foreach (KrQuellumReference? flare in groups[^1].Flares)
            if (flare) flare.GlobalBrightness = brightness;
    }

    /// <summary>The flares outlive their machine.</summary>
    public override void OnSelfDestruct() => ReturnFlares();
}
