namespace Kr.VisualFx;

/// <summary>Steam over hot asphalt. Once stopped it runs out and goes; new steam needs a new one.</summary>
public sealed class KrSteamParticles : KrBehaviour
{
    /// <summary>Metres from the edges of the box within which no steam rises, both sides together.</summary>
    private const float Rim = 0.4f;

    private const float DEFAULT_LIFETIME = 5;

    /// <summary>Share of the wind that moves the steam.</summary>
    public float windMultiplier = 0.07f;

    private Particles? ps;
    private Vector3 center, size = Vector3.One;
    private float emissionRate = 1, lifeTime = DEFAULT_LIFETIME;
    private double lastPlay;
    private bool waitForDestroy;

    /// <summary>Fits the steam to the box between two corners, in its object's own space.</summary>
    public void SetEffectSize(Vector3 minPos, Vector3 maxPos, float yOffset)
    {
        Vector3 edges = Vector3.Abs(maxPos - minPos);
        center = ((minPos + maxPos) / 2) with { Y = yOffset - 0.5f };
        size = new(MathF.Max(0, edges.X - Rim), 0.5f, MathF.Max(0, edges.Z - Rim));
        emissionRate = size.X * size.Z / 3;
        Fit();
    }

    /// <summary>1 lets each cloud last 5 seconds.</summary>
    public void SetLifeTimeMultiplier(float multiplier) => lifeTime = DEFAULT_LIFETIME * multiplier;

    /// <summary>Starts the steam, or keeps it going.</summary>
    public void Play()
    {
        if (waitForDestroy) return;
        lastPlay = Clock.Now;
        RegisterForUpdate(KrVisualFxSystem.Instance);
        if (ps) return;
        SceneObject? effect = KrParticlePool.Borrow(ParticleType.AsphaltSteam);
        if (!effect) return;
        effect.Transform.SetParent(Transform, keepWorld: false);
        ps = effect.GetInChildren<Particles>();
        Fit();
        FollowWind();
        if (!ps) return;
        ps.Emits = true;
        ps.Play();
    }

    public void Stop()
    {
        if (ps) ps.Emits = false;
        waitForDestroy = true;
        RegisterForUpdate(KrVisualFxSystem.Instance);
    }

    public override void OnUpdate()
    {
        FollowWind();
        if (!waitForDestroy || Clock.Now <= lastPlay + lifeTime) return;
        GiveBack();
        Destroy();
    }

    private void GiveBack()
    {
        UnregisterFromUpdate();
        if (ps) KrParticlePool.GiveBack(ParticleType.AsphaltSteam, ps.Object);
        ps = null;
    }

    private void FollowWind()
    {
        if (!ps) return;
        Vector3 wind = KrVisualFxSystem.Instance ? KrVisualFxSystem.Instance.wind.WindVector : default;
        ps.StartLife = lifeTime;
        ps.WorldForce = wind with { Y = 0 } * windMultiplier;
    }

    /// <summary>The effect rises along its own forward axis.</summary>
    private void Fit()
    {
        if (!ps) return;
        ps.Transform.SetLocalPose(center, Turn.Look(Vector3.UnitY, Vector3.UnitZ));
        ps.Box = new(size.X, size.Z, size.Y);
        ps.Rate = emissionRate;
    }
}
