using System.Collections;
using Kr.Sound;

namespace Kr.VisualFx;

// Rockets over a place, for which it becomes night.
public partial class KrVisualFxSystem
{
    private const int Rockets = 12, EveryGold = 5, Spread = 10, Lean = 30;
    private const float FlashHeight = 120, SoundReach = 300, BetweenRockets = 0.1f, BeforeRockets = 4, AfterRockets = 6;

    public SoundClip? fireworksExplosionDeep, fireworksExplosionSparkels;

    /// <summary>Between these two lie the colours of the stars.</summary>
    public Color fireworksBlueLight = Color.White, fireworksBlueDark = Color.White;
    public Color fireworksRedLight = Color.White, fireworksRedDark = Color.White;

    /// <summary>What the sun's light looks like while a rocket lights up the land.</summary>
    public Color flashColor = Color.White;

    private static readonly FastRandom chance = new();

    private Routine? fireWorksRoutine, flashRoutine;
    private SceneObject? rocketHolder;
    private bool flashCoroutine;

    /// <summary>One show at a time.</summary>
    public void DoFireWorks(Vector3 position, float duration)
    {
        if (fireWorksRoutine is not null || !worldParticleRig || worldParticleRig.rocket is null || worldParticleRig.rocketGold is null)
            return;
        fireWorksRoutine = StartRoutine(FireworksCoroutine(position, duration - 2));
        StartFadeNightandBack(duration);
    }

    private IEnumerator FireworksCoroutine(Vector3 position, float duration)
    {
        rocketHolder = new SceneObject("Fireworks", Object);
        Particles[] rockets = [.. Enumerable.Range(0, Rockets).Select(i => PlaceRocket(i, position))];
        double end = Clock.Now + duration;
        yield return Wait.Seconds(BeforeRockets);
        foreach (Particles next in rockets)
        {
            next.Play();
            PlayExplosionSound(true, position);
            yield return Wait.Seconds(BetweenRockets);
        }
        var burns = new bool[Rockets];
        Vector3 flash = position + new Vector3(0, FlashHeight, 0);
        while (Clock.Now < end + AfterRockets)
        {
            for (int i = 0; i < Rockets; i++)
            {
                if (rockets[i].Count > 0 == burns[i]) continue;
                burns[i] = !burns[i];
                PlayExplosionSound(burns[i], position);
                if (!burns[i] && !flashCoroutine)
                    flashRoutine = StartRoutine(FlashCoroutine(KrCameraManager.CameraPositionBuffered - flash));
            }
            if (Clock.Now > end)
                foreach (Particles burnt in rockets) burnt.Stop();
            yield return null;
        }
        EndFireworks();
    }

    private Particles PlaceRocket(int number, Vector3 position)
    {
        bool isGold = number % EveryGold == 0;
        SceneObject made = (isGold ? worldParticleRig!.rocketGold : worldParticleRig!.rocket)!.Create(parent: rocketHolder);
        Vector3 place = position + new Vector3(chance.Next(2 * Spread) - Spread, 0, chance.Next(2 * Spread) - Spread);
        made.Transform.SetPose(place, Turn.Euler(chance.Next(2 * Lean) - Lean - 90, chance.Next(2 * Lean) - Lean, 0));
        Particles system = made.Get<Particles>()!;
        system.Stop();
        if (!isGold && system.Heir)
            system.Heir.StartColor = number % 2 == 1
                ? AnyBetween(fireworksRedLight, fireworksRedDark)
                : AnyBetween(fireworksBlueLight, fireworksBlueDark);
        return system;
    }

    private static Color AnyBetween(Color a, Color b) => Color.Mix(a, b, (float)chance.NextDouble());

    private static void PlayExplosionSound(bool deep, Vector3 place)
    {
        if (!KrSoundManager.Instance) return;
        SoundClip? clip = deep ? Instance.fireworksExplosionDeep : Instance.fireworksExplosionSparkels;
        if (!clip) return;
        float pitch = 0.9f + 0.2f * (float)chance.NextDouble(), volume = 0.5f + 0.5f * (float)chance.NextDouble();
        KrSoundManager.Instance.PlayOnce(clip, place, KrSoundType.Fx, volume, pitch, SoundReach).RollOff = RollOff.Linear;
    }

    /// <summary>For one frame the light comes from the sky above the rockets.</summary>
    private IEnumerator FlashCoroutine(Vector3 lightDirection)
    {
        SunLight? sun = SunLight.Current;
        if (!sun) yield break;
        Quaternion turn = sun.Transform.Rotation;
        Color color = sun.Color;
        flashCoroutine = true;
        try
        {
            sun.Transform.Rotation = Turn.Look(lightDirection);
            sun.Color = flashColor;
            yield return null;
        }
        finally // also when the show is stopped at this moment
        {
            flashCoroutine = false;
            if (sun)
            {
                sun.Transform.Rotation = turn;
                sun.Color = color;
            }
        }
    }

    private void EndFireworks()
    {
        fireWorksRoutine?.Stop();
        fireWorksRoutine = null;
        flashRoutine?.Stop();
        flashRoutine = null;
        if (rocketHolder) rocketHolder.Destroy();
        rocketHolder = null;
    }
}
