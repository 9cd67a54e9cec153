using Kr.Scene.Terrain;
using Kr.VisualFx;

namespace Kr.MachineSystem;

/// <summary>
/// What is seen of earth that is dug or tipped: a falling stream, clods, dust at the outlet and dust where it lands. Each request keeps its
/// effect going for a moment, so whoever works asks again in every frame.
/// </summary>
public partial class KrSoilUnloadParticleComponent : KrMachineComponent
{
    /// <summary>The effect that belongs to a material.</summary>
    public readonly record struct GroundTypeEffects(GroundType GroundType, ParticleType ParticleType);

    /// <summary>Earth that is less dry than this raises no dust.</summary>
    private const float DustyFrom = 0.6f;

    private const float GroundDustTime = 1.5f, ShovelDustTime = 0.4f, RocksTime = 0.3f;

    /// <summary>Share of the wind that moves the dust.</summary>
    private const float WindShare = 0.5f;

    public GroundTypeEffects[] groundTypeEffects = [];

    /// <summary>A ball under the place where the stream lands, for what is seen of it to hit.</summary>
    [Unused] public Transform? particleCollider;

    /// <summary>Clods a second while digging.</summary>
    public float rocksSpecialEmissionRate = 10;

    private readonly Dictionary<GroundType, ParticleType> groundParticleTypeMap = [];
    private GroundType currentUnloadMaterial;
    private SceneObject? particleRig;
    private Particles? mud, rocks, dust, groundDust;
    private float colliderRadius = 1, rocksUnloadEmissionRate;
    private double lastGroundDustTime, lastShovelDustTime, lastRocksTime;

    public override void InitComponent()
    {
        foreach ((GroundType material, ParticleType effect) in groundTypeEffects) groundParticleTypeMap[material] = effect;
        SphereCollider? ball = particleCollider?.Object.Get<SphereCollider>();
        if (ball) colliderRadius = ball.Radius;
    }

    /// <summary>Earth begins to fall out.</summary>
    public void Play(GroundType material)
    {
        CheckUnloadMaterial(material);
        if (!mud || !rocks || !dust) return;
        rocks.Rate = rocksUnloadEmissionRate;
        mud.Emits = rocks.Emits = true;
        dust.Emits = IsDry;
        lastRocksTime = lastShovelDustTime = Clock.Now;
        RegisterForUpdate(KrVisualFxSystem.Instance);
    }

    /// <summary>No more falls; clods and dust run out.</summary>
    public void Stop()
    {
        if (mud) mud.Emits = false;
    }

    public void DoGroundDust(GroundType material)
    {
        CheckUnloadMaterial(material);
        if (IsDry && Keep(groundDust)) lastGroundDustTime = Clock.Now;
    }

    public void DoDust(GroundType material)
    {
        CheckUnloadMaterial(material);
        if (IsDry && Keep(dust)) lastShovelDustTime = Clock.Now;
    }

    public void DoRocks(GroundType material)
    {
        CheckUnloadMaterial(material);
        if (rocks && !rocks.Emits) rocks.Rate = rocksSpecialEmissionRate;
        if (Keep(rocks)) lastRocksTime = Clock.Now;
    }

    /// <summary>Where the stream lands.</summary>
    public void SetHitPosition(Vector3 point)
    {
        if (particleRig && particleCollider is not null) particleCollider.Position = point - new Vector3(0, colliderRadius, 0);
    }

    public void SetDustPosition(Vector3 point)
    {
        if (!groundDust) return;
        groundDust.Transform.Position = point - Vector3.UnitY;
        groundDust.Transform.Rotation = Turn.Look(Vector3.UnitY, Vector3.UnitZ);
    }

    /// <summary>Exchanges the effect when another material comes; an empty holder keeps the one it had.</summary>
    public void CheckUnloadMaterial(GroundType material)
    {
        if (material == currentUnloadMaterial || material == GroundType.NONE) return;
        SetupPaticleRig(material);
        currentUnloadMaterial = material;
    }

    public override void OnUpdate()
    {
        FollowWind();
        double now = Clock.Now;
        if (groundDust && now > lastGroundDustTime + GroundDustTime) groundDust.Emits = false;
        if (dust && now > lastShovelDustTime + ShovelDustTime) dust.Emits = false;
        if (rocks && now > lastRocksTime + RocksTime) rocks.Emits = false;
        if (!Runs(groundDust) && !Runs(dust) && !Runs(rocks)) UnregisterFromUpdate();
    }

    private static bool IsDry => KrRain.Dryness > DustyFrom;

    private bool Keep(Particles? system)
    {
        if (!system) return false;
        system.Emits = true;
        RegisterForUpdate(KrVisualFxSystem.Instance);
        return true;
    }

    private static bool Runs(Particles? system) => system && system.Emits;

    private void SetupPaticleRig(GroundType material)
    {
        GiveRigBack();
        if (!groundParticleTypeMap.TryGetValue(material, out ParticleType type))
        {
            Log.Error($"No effect for {material}", Object);
            return;
        }
        SceneObject? rig = KrParticlePool.Borrow(type);
        if (!rig || rig.Get<KrUnloadParticleReference>() is not { } parts) return;
        particleRig = rig;
        rig.Transform.SetParent(Transform, keepWorld: false);
        rig.Transform.SetLocalPose(Vector3.Zero, Quaternion.Identity);
        mud = parts.main;
        rocks = parts.rocks;
        dust = parts.dust;
        groundDust = parts.groundDust;
        rocksUnloadEmissionRate = rocks ? rocks.Rate : 0;
        Prepare(mud, falls: true);
        Prepare(rocks, falls: true);
        Prepare(dust, falls: true);
        Prepare(groundDust, falls: false);
        FollowWind();
    }

    private static void Prepare(Particles? system, bool falls)
    {
        if (!system) return;
        if (falls) system.StartSpeed = 0;
        system.EndDistance = 0;
        system.Emits = false;
        system.Play();
    }

    private void GiveRigBack()
    {
        if (particleRig && groundParticleTypeMap.TryGetValue(currentUnloadMaterial, out ParticleType type))
        {
            if (rocks) rocks.Rate = rocksUnloadEmissionRate;
            KrParticlePool.GiveBack(type, particleRig);
        }
        particleRig = null;
        mud = rocks = dust = groundDust = null;
    }

    private void FollowWind()
    {
        if (!dust || !KrVisualFxSystem.Instance) return;
        Vector3 wind = KrVisualFxSystem.Instance.wind.WindVector * WindShare;
        dust.WorldForce = wind with { Y = 0 };
    }
}
