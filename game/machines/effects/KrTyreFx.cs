using Kr.Scene.Terrain;
using Kr.VisualFx;
using ZelBoids;

namespace Kr.MachineSystem;

/// <summary>
/// What wheels and tracks do to the ground: on earth they get dirty, throw it up and leave their tracks; on a road they lose the dirt and
/// leave it there, and black rubber where they skid.
/// </summary>
public sealed partial class KrTyreFx : KrMachineComponent
{
    private const float DIRT_INCREASE_ON_SITE = 0.05f, DIRT_DECREASE_ON_ASPHALT = 0.1f;

    /// <summary>Metres along the edge of a pixel of the splat map, which keeps what was done to the ground.</summary>
    private const float Texel = 150f / 512;

    /// <summary>Earth that flies from a wheel that has just come onto it.</summary>
    private const float FreshEarth = 0.35f;

    /// <summary>Metres before and behind the machine in which leaves give way to it.</summary>
    private const float RoomAround = 2;

    public bool hasTracks;

    /// <summary>How much a wheel darkens earth in each frame, and the most that all of them do.</summary>
    public float greenToAdd = 14 / 255f, maxColorAmount = 0.7f;

    /// <summary>Metres a second above which a wheel has any effect.</summary>
    public float thresholdSpeed = 1;

    public float tyreWidth = 0.3f;

    /// <summary>Metres a second by which a loaded tyre slips when its mark begins to show, and when it is black.</summary>
    public float skidMinSlip = 1, skidMaxSlip = 20;

    /// <summary>Metres between two sections of a mark.</summary>
    public float minDistance = 0.4f;

    public Material? skidmarkMaterial;

    /// <summary>Where a tracked machine throws up earth: front and back of the left track, then of the right one.</summary>
    public SceneObject[] trackEnds = [];

    public float maxAngularVelocity = 30, particleMinSpeed = 0.2f, particleMaxSpeed = 2, particleMaxAngle = 60;

    private KrMachineBoundsMatrix? machineBounds;
    private AditionalWheelData[] wheelData = [];
    private KrWheelParticles[] wheelParticles = [];
    private KrVehicleSkidmarks? vehicleSkidmarks;
    private KrVehicleBase? vehicle;

    private struct AditionalWheelData
    {
        public KrWheelState wheelState;
        public Vector3 lastWheelPosition;
        public int lastSkidMarkIndex;

        /// <summary>Earth on the wheel: 0 is clean, 1 the most.</summary>
        public float dirtAmount;

        /// <summary>Metres that the wheel has rolled over earth.</summary>
        public float rolled;

        /// <summary>The wheel left a mark in the last frame.</summary>
        public bool didDraw;
    }

    public override void InitComponent()
    {
        vehicle = Get<KrVehicleBase>();
        if (!vehicle)
        {
            Log.Error("Init of Tyre FX failed. Please Check.", Object);
            return;
        }
        machineBounds = new(machine.GetMachineTriggerBounds(combineWithCoupledMachine: false, backToTheWall: false));
        IEnumerable<KrWheelState> wheels = vehicle.wheelState;
        if (machine.articulatedJoint && machine.articulatedJoint.articulatedFront is { } front && front)
            wheels = wheels.Concat(front.wheelState);
        wheelData = [.. wheels.Select(static wheel => new AditionalWheelData { wheelState = wheel, lastSkidMarkIndex = -1 })];
        wheelParticles = hasTracks
            ? [.. trackEnds.Select(AddEmitter)]
            : [.. wheelData.Select(wheel => AddEmitter(wheel.wheelState.wheelCol))];
        if (KrVisualFxSystem.Instance)
            vehicleSkidmarks = KrVisualFxSystem.Instance.SkidMarkManager?.RegisterVehicleSkidmarks(machine, skidmarkMaterial);
    }

    private KrWheelParticles AddEmitter(Wheel wheel)
    {
        var place = new SceneObject("wheelParticles", wheel.Object);
        place.Transform.LocalPosition = new(0, -wheel.SuspensionDistance - wheel.Radius, 0);
        return AddEmitter(place);
    }

    private KrWheelParticles AddEmitter(SceneObject place) => place.Add<KrWheelParticles>(emitter =>
    {
        emitter.minForce = particleMinSpeed;
        emitter.maxForce = particleMaxSpeed;
        emitter.maxAngle = particleMaxAngle;
        emitter.maxAngularVelocity = maxAngularVelocity;
    });

    public override void UpdateComponent()
    {
        if (!vehicle) return;
        if (KrMachineManager.CurrentMachine == machine) TellLeaves();
        bool allInAir = wheelData.Length > 0;
        for (int i = 0; i < wheelData.Length; i++)
        {
            ref AditionalWheelData wheel = ref wheelData[i];
            allInAir &= !wheel.wheelState.wheelCol.IsGrounded;
            Roll(ref wheel, i);
        }
        if (hasTracks) ThrowFromTracks();
        FollowJump(allInAir);
    }

    /// <summary>They give way to the machine, and to the tool with which it works beside or behind itself.</summary>
    private void TellLeaves()
    {
        if (KrAdministration.CinematicActive)
        {
            KrMachineBoundsMatrix.Forget();
            return;
        }
        Vector3? bucket = ToolAmong(machine.diggingComponents), hook = bucket is null ? ToolAmong(machine.hookComponents) : null;
        machineBounds!.Update(machine, machine.Length / 2 + RoomAround,
            bucket ?? hook ?? ToolAmong(machine.concretePouringComponents), isHook: hook is not null);
    }

    private Vector3? ToolAmong(KrMachineComponent[] tools)
    {
        if (machine.currentMachineState == KrMachineState.Drive && machine.diggingComponents.Length == 0) return null;
        foreach (KrMachineComponent tool in tools) if (tool.IsStateActive) return tool.Transform.Position;
        return null;
    }

    private void Roll(ref AditionalWheelData wheel, int i)
    {
        Wheel on = wheel.wheelState.wheelCol;
        bool rolls = on.Ground && wheel.wheelState.wheelVelocity.LengthSquared() > thresholdSpeed * thresholdSpeed, marks = false;
        if (rolls && on.Ground!.Object.Layer == (int)KrLayer.DigableGround) RollOnEarth(ref wheel, i);
        else if (rolls) marks = RollOnRoad(ref wheel, i);
        else if (!hasTracks) wheelParticles[i].NotGrounded();
        if (!hasTracks && rolls) wheelParticles[i].UpdateAction(on.AngularVelocity);
        if (wheel.didDraw && !marks) EndMark(ref wheel);
        wheel.didDraw = marks;
    }

    private void RollOnEarth(ref AditionalWheelData wheel, int i)
    {
        Wheel on = wheel.wheelState.wheelCol;
        if (!hasTracks)
        {
            wheelParticles[i].DoMud(on.AngularVelocity, MathF.Max(FreshEarth, wheel.dirtAmount));
            wheelParticles[i].DoDust(on.AngularVelocity, KrRain.Dryness);
        }
        wheel.dirtAmount = MathF.Min(1, wheel.dirtAmount + Clock.Delta * DIRT_INCREASE_ON_SITE);
        Vector3 aside = on.Transform.Right * Texel, way = wheel.wheelState.wheelVelocity;
        wheel.rolled += way.Length() * Clock.Delta;
        for (int step = 0; step * Texel < tyreWidth / 2; step++)
        {
            LeaveTrack(on.ContactPoint + aside * step, way, wheel.rolled, greenToAdd, maxColorAmount);
            if (step > 0) LeaveTrack(on.ContactPoint - aside * step, way, wheel.rolled, greenToAdd, maxColorAmount);
        }
    }

    /// <summary>Presses the tread of a wheel into the earth that it rolls over.</summary>
    /// <param name="rolled">Metres that the wheel has come so far.</param>
    public static void LeaveTrack(Vector3 at, Vector3 way, float rolled, float greenToAdd, float maxColorAmount)
    {
        if (!KrTerrainManager.GetStaticTerrainAtWorldPosition(at, out KrTerrain? cell)) return;
        GetLightMapAndPixelIndex(at, out Int2 tile, out Int2 pixel);
        Vector3 middle = new((pixel.x + 0.5f) * Texel + tile.x * 150 - at.X, 0, (pixel.y + 0.5f) * Texel + tile.y * 150 - at.Z);
        cell.PaintToLightmap(pixel.x, pixel.y, greenToAdd, maxColorAmount, rolled + Vector3.Dot(middle, Vector3.Normalize(way)));
    }

    /// <summary>The square of 150 m that a place lies in, and its pixel there.</summary>
    public static void GetLightMapAndPixelIndex(Vector3 position, out Int2 tile, out Int2 pixel)
    {
        tile = new((int)MathF.Floor(position.X / 150), (int)MathF.Floor(position.Z / 150));
        pixel = new((int)((position.X - tile.x * 150) / Texel), (int)((position.Z - tile.y * 150) / Texel));
    }

    private void ThrowFromTracks()
    {
        int half = wheelData.Length / 2;
        for (int side = 0; side < 2 && side * 2 + 1 < wheelParticles.Length; side++)
        {
            float speed = 0, dirt = 0;
            bool isOnEarth = false;
            for (int i = side * half; i < (side + 1) * half; i++)
            {
                Wheel wheel = wheelData[i].wheelState.wheelCol;
                speed += wheel.AngularVelocity / half;
                dirt += wheelData[i].dirtAmount;
                isOnEarth |= wheel.Ground && wheel.Ground.Object.Layer == (int)KrLayer.DigableGround;
            }
            if (MathF.Abs(speed) * wheelData[side * half].wheelState.wheelCol.Radius < thresholdSpeed) speed = 0; // it only sways at work
            Throw(wheelParticles[side * 2], MathF.Min(speed, 0), dirt, isOnEarth);
            Throw(wheelParticles[side * 2 + 1], MathF.Max(speed, 0), dirt, isOnEarth);
        }
    }

    private static void Throw(KrWheelParticles end, float speed, float dirt, bool isOnEarth)
    {
        end.DoMud(speed, isOnEarth ? MathF.Max(FreshEarth, dirt) : dirt);
        end.DoDust(speed, isOnEarth ? KrRain.Dryness : 0);
        end.UpdateAction(speed);
    }

    public override void ResetComponent(ResetObjectType setType)
    {
        for (int i = 0; i < wheelData.Length; i++)
        {
            wheelData[i].dirtAmount = 0;
            wheelData[i].didDraw = false;
            wheelData[i].lastSkidMarkIndex = -1;
        }
        inAir = false;
    }

    public override void OnSetMachine(SetObjectParams setParams, ResetObjectType setType) => inAir = false;

    public override void OnMachineStateChange(KrMachineState lastState, KrMachineState newState)
    {
        foreach (KrWheelParticles emitter in wheelParticles) emitter.MachineStateChange(lastState, newState);
        MarkForBirds(newState);
    }

    /// <summary>Birds keep away from a machine that is being driven.</summary>
    private void MarkForBirds(KrMachineState state)
    {
        AvoidBehaviour? marker = Get<AvoidBehaviour>();
        if ((state & KrMachineState.Active) != 0 && !marker) Object.Add<AvoidBehaviour>();
        else if (state == KrMachineState.Off && marker) marker.Destroy();
    }

    public override void OnSelfDestruct()
    {
        foreach (KrWheelParticles emitter in wheelParticles) emitter.GiveBack();
        if (vehicleSkidmarks is not null && KrVisualFxSystem.Instance)
            KrVisualFxSystem.Instance.SkidMarkManager?.Remove(vehicleSkidmarks);
        vehicleSkidmarks = null;
    }
}
