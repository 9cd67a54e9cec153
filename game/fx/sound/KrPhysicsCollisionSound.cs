/*
 * Turns the speed of a collision into one impact clip with its own volume and pitch.
 * InitCollisionSound has to fetch the material's clips first, and HandleCollisionComponent
 * switches listening on; after that KrOnCollisionEnter scales the speed to an intensity from 0 to
 * 1 and Play hands the clip to the sound manager. Without a clip or a manager nothing is heard.
 */
using Kr.KrPhysics;

namespace Kr.Sound;

/// <summary>Makes a loose object heard when it hits something, and when it is set down.</summary>
public sealed class KrPhysicsCollisionSound : KrBehaviour, IKrOnCollision
{
    /// <summary>Metres per second below which nothing is heard, and those of the hardest impact.</summary>
    public static float intensityThreshold = 0.5f;
    public static float intensityMax = 10;

    private const float SoftestShare = 0.33f;
    private const float HardestShare = 0.66f;
    private const float HearableFrom = 3;

    private static readonly FastRandom random = new();

    public SoundMaterial soundMaterial;
    public KrOnCollision? onCollisionComponent;

    /// <summary>Impacts are pitched down by up to this much, so that no two sound alike.</summary>
    public float randomPitch = 0.15f;

    private SoundClip? softImpact;
    private SoundClip? mediumImpact;
    private SoundClip? hardImpact;
    private SoundClip? setObject;

    /// <summary>
    /// Asks for the beginning of a collision only; the handlers for its course and end throw, so
    /// widening this means implementing them first.
    /// </summary>
    public KrPhysicsCallback CollisionCallback => KrPhysicsCallback.Enter;

    public KrOnCollision? CollisionComponent { get => onCollisionComponent; set => onCollisionComponent = value; }

    public SceneObject TargetSceneObject => Object;

    /// <summary>
    /// The clips go in by reference and stay as they were when the material has no set.
    /// </summary>
    public void InitCollisionSound(SoundMaterial material)
    {
        soundMaterial = material;
        if (KrSoundManager.Instance)
            KrSoundManager.Instance.GetPhysicsSoundSet(material, ref softImpact, ref mediumImpact, ref hardImpact, ref setObject);
    }

    /// <summary>Listens to collisions, or no longer.</summary>
    public void HandleCollisionComponent(bool activate)
    {
        // Acts only when the component's presence differs from the wish, so asking twice adds no
        // second one.
        if (activate && !onCollisionComponent) KrOnCollision.AddCollisionComponent(this);
        else if (!activate && onCollisionComponent) onCollisionComponent.RemoveCollisionComponent();
    }

    public void PlaySetSound() => Play(setObject, volume: 1, pitch: 1);

    public void KrOnCollisionEnter(Collision collision)
    {
        float speed = collision.RelativeVelocity.Length();
        if (speed <= intensityThreshold) return;
        // With the defaults, 5.25 m/s gives 4.75 / 9.5 = 0.5: the medium clip at volume 0.475 and
        // pitch 0.9, before variation.
        float intensity = Math.Clamp((speed - intensityThreshold) / (intensityMax - intensityThreshold), 0, 1);
        // In steps of 1/200: 0.15 draws 0 to 29, which gives -0.15 to -0.005, so the pitch only
        // drops.
        float variation = random.Next((int)(randomPitch * 200)) / 200f - randomPitch;
        Play(ImpactOf(intensity), float.Lerp(0.1f, 0.85f, intensity), float.Lerp(1.1f, 0.7f, intensity) + variation);
    }

    /// <summary>
    /// Both limits belong to the medium clip, which by default covers about 3.6 to 6.8 m/s.
    /// </summary>
    private SoundClip? ImpactOf(float intensity)
    {
        if (intensity < SoftestShare) return softImpact;
        return intensity > HardestShare ? hardImpact : mediumImpact;
    }

    public void KrOnCollisionStay(Collision collision) => throw new NotImplementedException("Only the beginning of a collision is heard.");

    public void KrOnCollisionExit(Collision collision) => throw new NotImplementedException("Only the beginning of a collision is heard.");

    private void Play(SoundClip? clip, float volume, float pitch)
    {
        if (!clip || !KrSoundManager.Instance) return;
        SoundSource source = KrSoundManager.Instance.PlayOnce(clip, Transform.Position, KrSoundType.Fx, volume, pitch);
        source.MinDistance = HearableFrom;
        source.Doppler = 1;
    }
}
