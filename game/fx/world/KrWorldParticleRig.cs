using Kr.MachineSystem;

namespace Kr.VisualFx;

/// <summary>Travels ahead of the player's machine and lets leaves and dust fly where the land has them. Also keeps the rockets.</summary>
public sealed class KrWorldParticleRig : KrBehaviour
{
    /// <summary>The regions of one effect. One of them is looked at in each frame.</summary>
    private sealed class ParticleEffectData
    {
        public readonly List<KrGlobalParticleArea> areas = [];
        public readonly List<float> intensities = [];
        public int currentIndex;
    }

    /// <summary>Particles a second below which an emitter rests.</summary>
    private const float CutoutRate = 0.01f;

    /// <summary>The rig is where a machine will be after so many seconds.</summary>
    private const float SecondsAhead = 5;

    private const float KilometresPerHour = 3.6f;

    /// <summary>Carries the emitters.</summary>
    public Transform? groundParticleRig;
    public Particles? leafesEffect, dustEffect;

    /// <summary>Particles a second at the least and the most, and how much of the wind they feel.</summary>
    public float leafesMinEmission, leafesMaxEmission = 5, leafesWindMultiplier = 0.5f;
    public float dustMinEmission, dustMaxEmission = 5, dustWindMultiplier = 0.5f;

    /// <summary>Rockets of the fireworks: with coloured stars, and with golden ones.</summary>
    public Template? rocket, rocketGold;

    private ParticleEffectData[] effectData = [];

    public void Initialize(KrGlobalParticleArea[] particleAreas)
    {
        effectData = [new(), new()];
        foreach (KrGlobalParticleArea area in particleAreas)
        {
            area.Initialize();
            if ((int)area.effectType >= effectData.Length) continue;
            effectData[(int)area.effectType].areas.Add(area);
            effectData[(int)area.effectType].intensities.Add(0);
        }
        Rest();
    }

    /// <summary>Called in each frame of a game.</summary>
    public void UpdateAction()
    {
        KrMachine? machine = KrMachineManager.CurrentMachine;
        if (!KrQualitySettings.WorldParticles || !machine)
        {
            Rest();
            return;
        }
        foreach (ParticleEffectData data in effectData)
        {
            if (data.areas.Count == 0) continue;
            data.currentIndex = (data.currentIndex + 1) % data.areas.Count;
            data.intensities[data.currentIndex] = data.areas[data.currentIndex].UpdateAction();
        }
        if (groundParticleRig is not null) groundParticleRig.Position = PlaceAhead(machine);
        Blow(leafesEffect, GlobalParticleAreaEffect.LEAFES, leafesMinEmission, leafesMaxEmission, leafesWindMultiplier);
        float dry = KrRain.Dryness;
        Blow(dustEffect, GlobalParticleAreaEffect.DESERT_DUST, dustMinEmission * dry, dustMaxEmission * dry, dustWindMultiplier);
    }

    private static Vector3 PlaceAhead(KrMachine machine)
    {
        Vector3 place = machine.GetPositionBuffered();
        if (machine.MachineType == KrMachineType.Stationary || machine.MainTransform is not { } main) return place;
        return place + main.Forward * (machine.CurrentSpeed / KilometresPerHour * SecondsAhead);
    }

    /// <summary>Even in a calm some leaves come down.</summary>
    private void Blow(Particles? effect, GlobalParticleAreaEffect type, float least, float most, float windShare)
    {
        KrWind wind = KrVisualFxSystem.Instance.wind;
        float amount = float.Lerp(least, most, Math.Clamp(GetSum(effectData[(int)type].intensities), 0, 1));
        float rate = amount * Math.Clamp(wind.intensity, 0.5f, 1);
        if (effect && rate > CutoutRate) effect.WorldForce = wind.WindVector with { Y = 0 } * windShare;
        SetEffectActivityState(effect, rate, CutoutRate);
    }

    private void Rest()
    {
        SetEffectActivityState(leafesEffect, 0, CutoutRate);
        SetEffectActivityState(dustEffect, 0, CutoutRate);
    }

    /// <summary>An emitter with nothing to do ends its stream, and leaves the scene when its last particles have gone.</summary>
    public static void SetEffectActivityState(Particles? ps, float rate, float cutoutRate)
    {
        if (!ps) return;
        if (rate > cutoutRate)
        {
            ps.Object.SetActive(true);
            if (!ps.IsPlaying) ps.Play();
            ps.Rate = rate;
        }
        else if (ps.IsPlaying) ps.Stop();
        else if (ps.Count == 0) ps.Object.SetActive(false);
    }

    public static float GetSum(List<float> list)
    {
        float sum = 0;
        foreach (float value in list) sum += value;
        return sum;
    }
}
