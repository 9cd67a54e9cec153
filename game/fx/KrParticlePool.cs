namespace Kr.VisualFx;

/// <summary>Lends effects, such as dust and falling earth, and keeps those that come back for the next one who needs them.</summary>
public sealed class KrParticlePool : KrBehaviour
{
    private static KrParticlePool? instance;

    /// <summary>One for each <see cref="ParticleType"/>; null for effects that don't exist.</summary>
    public Template?[] templates = [];

    private Queue<SceneObject>[] pools = [];

    [Unused] public static KrParticlePool? Instance => instance ? instance : null;

    public override void Init()
    {
        if (instance && instance != this) Log.Error("There is more than one particle Pool in the Scene. Check this!", Object);
        instance = this;
        pools = [.. Enum.GetValues<ParticleType>().Select(static _ => new Queue<SceneObject>())];
    }

    /// <summary>As <see cref="GetParticles"/>, in a world with or without a pool.</summary>
    public static SceneObject? Borrow(ParticleType fxType) => instance ? instance.GetParticles(fxType) : null;

    /// <summary>Returns a borrowed effect, if both it and the pool still exist.</summary>
    public static void GiveBack(ParticleType fxType, SceneObject? effect)
    {
        if (instance && effect) instance.RecycleParticles(fxType, effect);
    }

    /// <summary>An active effect whose particle systems do not play yet; null when there is none of the type.</summary>
    public SceneObject? GetParticles(ParticleType fxType)
    {
        if (!pools[(int)fxType].TryDequeue(out SceneObject? effect))
        {
            if (templates.ElementAtOrDefault((int)fxType) is not { } template)
            {
                Log.Warning("trying to instantiate unassigned particle type", Object);
                return null;
            }
            effect = template.Create();
        }
        effect.SetActive(true);
        return effect;
    }

    public void RecycleParticles(ParticleType fxType, SceneObject effect)
    {
        effect.Transform.SetParent(Transform, keepWorld: false);
        effect.Transform.ResetLocal();
        foreach (Particles system in effect.GetAllInChildren<Particles>(includeInactive: true)) system.Stop();
        effect.SetActive(false);
        pools[(int)fxType].Enqueue(effect);
    }
}
