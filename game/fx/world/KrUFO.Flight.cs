using System.Collections;
using Kr.Shading;
using Kr.Sound;

namespace Kr.VisualFx;

// It takes off, takes what it came for, and leaves.
public sealed partial class KrUFO
{
    /// <summary>Seconds: of dust before it rises, of night, and for which its departure lasts at most.</summary>
    private const float DUST_TIME = 5, NIGHT_TIME = 25, QUIET_TIME = 24, DEPARTURE_TIME = 10, SECONDS_TO_VANISH = 5;

    private const int DUST_PER_FRAME = 10;

    /// <summary>Degrees a second.</summary>
    private const float SPIN = 800;

    /// <summary>Share of the way that the toilet rises in a second, and metres at which it is inside.</summary>
    private const float BEAM_PACE = 0.3f, INSIDE = 1;

    private static readonly Vector3 departure = new(-400, 150, 350);

    private IEnumerator StartUFO()
    {
        if (KrSoundManager.Instance) KrSoundManager.Instance.Music.DuckMusic(QUIET_TIME);
        KrVisualFxSystem.Instance.StartFadeNightandBack(NIGHT_TIME);
        if (ufoRing) ufoRing.SetActive(true);
        if (itsMagicParticles) itsMagicParticles.Play();
        PlayAudioSource(audioSpooky, loop: true);

        for (double end = Clock.UnscaledNow + DUST_TIME; Clock.UnscaledNow < end; Spin())
        {
            if (dustParticles) dustParticles.Emit(DUST_PER_FRAME);
            yield return null;
        }
        for (; !LerpToPosition(targetPos, 2, 0.1f); Spin()) yield return null;
        yield return TakeToilet();
        if (ufoBeam) ufoBeam.SetActive(false);
        Vector3 faraway = targetPos + departure;
        for (double end = Clock.UnscaledNow + DEPARTURE_TIME; Clock.UnscaledNow < end && !LerpToPosition(faraway, 0.1f, 20); Spin())
            yield return null;
        Hide();
        yield return Wait.Seconds(SECONDS_TO_VANISH);
        Object.SetActive(false);
    }

    private IEnumerator TakeToilet()
    {
        if (ufoBeam) ufoBeam.SetActive(true);
        RegisterForLateUpdate(KrVisualFxSystem.Instance);
        Quaternion upright = Turn.Euler(0, 1, 0);
        for (; toilet && Vector3.Distance(toilet.Transform.Position, Transform.Position) > INSIDE; Spin())
        {
            float share = BEAM_PACE * Clock.Delta;
            toilet.Transform.SetPose(KrGlide.Lerp(toilet.Transform.Position, Transform.Position, share),
                KrGlide.Lerp(toilet.Transform.Rotation, upright, share));
            yield return null;
        }
        if (toilet) toilet.Destroy();
        PlayAudioSource(audioFlushSound, loop: false);
        UnregisterFromLateUpdate();
    }

    /// <summary>A spot of light dances on the ground below the beam.</summary>
    public override void OnLateUpdate()
    {
        float height = 5 * (1 - MathF.Sin(3.14f * (float)Clock.Now));
        Vector3 spot = targetPos - new Vector3(0, hoverOffset - height, 0);
        ShaderGlobals.Values.Set(KrStandardShader.PlayerHeadLightPosID, new Vector4(spot, 0));
        if (spotLight) spotLight.Transform.Position = spot;
    }

    private void Spin() => Transform.Rotate(new(0, SPIN * Clock.Delta, 0));

    /// <summary>Tells whether it is there.</summary>
    private bool LerpToPosition(Vector3 target, float speed, float threshold)
    {
        Transform.SetPose(KrGlide.Lerp(Transform.Position, target, Clock.Delta * speed),
            KrGlide.Lerp(Transform.Rotation, Quaternion.Identity, Clock.Delta));
        return Vector3.Distance(Transform.Position, target) < threshold;
    }
}
