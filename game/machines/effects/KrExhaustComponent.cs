using Kr.VisualFx;

namespace Kr.MachineSystem;

/// <summary>Smoke from the exhaust pipe: more and darker while the engine picks up, faster when it turns fast.</summary>
public partial class KrExhaustComponent : KrMachineComponent
{
    public bool isActive;

    /// <summary>Engine speed (revolutions per minute) of the smallest and of the biggest puffs.</summary>
    public float minRpm = 600, maxRpm = 2000;

    /// <summary>Rise of the engine speed in a sixtieth of a second that counts as full acceleration.</summary>
    public float maxRpmDelta = 3;

    /// <summary>Puffs a second, their speed and their size.</summary>
    public float minEmission = 6, maxEmission = 25, minSpeed = 1, maxSpeed = 5, minSize = 1, maxSize = 2;

    public Color minColor = new Color32(109, 109, 118, 10), maxColor = new Color32(96, 109, 103, 39);

    /// <summary>How much the wind drives the smoke.</summary>
    public float windMultiplier = 1;

    private Particles? ps;
    private SceneObject? effect;
    private readonly Gradient colorGradient = new();
    private float lastRpm, lerpedDeltaRate;

    public override void OnMachineStateChange(KrMachineState lastState, KrMachineState newState)
    {
        if (!isActive) return;
        if (lastState == KrMachineState.Off) TakeEffect();
        else if (newState == KrMachineState.Off) GiveEffectBack();
    }

    public override void OnSelfDestruct() => GiveEffectBack();

    private void TakeEffect()
    {
        if (effect) return;
        SceneObject? smoke = KrParticlePool.Borrow(ParticleType.ExhaustSmoke);
        if (!smoke) return;
        effect = smoke;
        smoke.Transform.SetParent(Transform, keepWorld: false);
        smoke.Transform.SetLocalPose(Vector3.Zero, Quaternion.Identity);
        ps = smoke.GetInChildren<Particles>();
        if (!ps) return;
        ps.StartColor = Color.White;
        ps.ColorOverLife = colorGradient;
        ps.Play();
    }

    private void GiveEffectBack()
    {
        KrParticlePool.GiveBack(ParticleType.ExhaustSmoke, effect);
        effect = null;
        ps = null;
    }

    public override void UpdateComponent()
    {
        if (!isActive || !ps) return;
        float rpm = machine.engineAudio
            ? machine.engineAudio.EngineRpm
            : MathF.Abs(machine.machineController!.data[KrVehicleChannel.EngineRpm] / 1000f);
        float speed = KrMath.InverseLerp(minRpm, maxRpm, rpm), time = Math.Clamp(Clock.Delta, 1 / 60f, 0.5f);
        lerpedDeltaRate = float.Lerp(lerpedDeltaRate, KrMath.InverseLerp(0, maxRpmDelta, (rpm - lastRpm) / (time * 60)), 0.08f);
        lastRpm = rpm;

        ps.Emits = machine.IsStarted;
        ps.Rate = float.Lerp(minEmission, maxEmission, lerpedDeltaRate);
        ps.StartSpeed = float.Lerp(minSpeed, maxSpeed, MathF.Max(lerpedDeltaRate, speed));
        ps.StartSize = float.Lerp(minSize, maxSize, speed);
        colorGradient.Set((0, Color.Mix(minColor, maxColor, lerpedDeltaRate)), (1, minColor.WithAlpha(0)));
        ps.WorldForce = windMultiplier > 0 && KrVisualFxSystem.Instance
            ? KrVisualFxSystem.Instance.wind.WindVector * windMultiplier
            : Vector3.Zero;
    }
}
