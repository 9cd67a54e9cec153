/*
 * Runs a fireworks show as a routine of the effect system. Begin starts Show and the fade to
 * night; Show places the rockets, launches them one after another and then watches their particle
 * counts, with a sound when particles appear or run out and, in the dark, a Flash when they run
 * out. Flash borrows the sun's rotation and colour and gives them back. The field routine marks a
 * running show until End, which Show also calls itself, clears it.
 */
using System.Collections;
using Kr.Sound;

namespace Kr.VisualFx;

/// <summary>Rockets over one or more places, for which it becomes night.</summary>
internal sealed class Fireworks(KrVisualFxSystem system)
{
    private const int Rockets = 12, EveryGold = 5, Spread = 10, Lean = 30;
    private const float FlashHeight = 120, SoundReach = 300, BeforeRockets = 4, AfterRockets = 6;

    /// <summary>Each sends up a spark every 1.8 s: begun so far apart, there is always one that bursts.</summary>
    private const float BetweenRockets = 1.8f / Rockets;

    private static readonly FastRandom chance = new();

    private Routine? routine, flashRoutine;
    private SceneObject? rocketHolder;

    /// <summary>A rocket lights up the land, and the sun's light is lent to it.</summary>
    public bool IsFlashing { get; private set; }

    /// <summary>One show at a time.</summary>
    public void Begin(Vector3[] places, float duration)
    {
        KrWorldParticleRig? rig = system.worldParticleRig;
        if (routine is not null || !rig || rig.rocket is null || rig.rocketGold is null) return;
        // For a duration of 30, the rockets are stopped 28 s after the start and Show goes on
        // until 34 s.
        routine = system.StartRoutine(Show(places, duration - 2));
        system.StartFadeNightandBack(duration);
    }

    private IEnumerator Show(Vector3[] places, float duration)
    {
        rocketHolder = new SceneObject("Fireworks", system.Object);
        // PlaceRocket needs rocketHolder as the parent. The array holds number 0 for each place,
        // then number 1, so launches go round the places.
        Particles[] rockets = [.. from number in Enumerable.Range(0, Rockets) from place in places select PlaceRocket(number, place)];
        double end = Clock.Now + duration;
        yield return Wait.Seconds(BeforeRockets);
        foreach (Particles next in rockets)
        {
            next.Play();
            PlayExplosionSound(true, next.Transform.Position);
            // Launching takes about 1.8 s for any number of places: 12 * 0.15 s for one, 24 *
            // 0.075 s for two.
            yield return Wait.Seconds(BetweenRockets / places.Length);
        }
        var burns = new bool[rockets.Length];
        while (Clock.Now < end + AfterRockets)
        {
            for (int i = 0; i < rockets.Length; i++)
            {
                // Goes on only when a rocket has changed between having particles and having none.
                if (rockets[i].Count > 0 == burns[i]) continue;
                burns[i] = !burns[i];
                Vector3 place = rockets[i].Transform.Position;
                PlayExplosionSound(burns[i], place);
                // A second flash during the first would save the lent light as the sun's own, so
                // IsFlashing bars it. The direction runs from 120 above the rocket to the camera.
                if (!burns[i] && !IsFlashing && !system.IsDay)
                    flashRoutine = system.StartRoutine(Flash(KrCameraManager.CameraPositionBuffered - place - FlashHeight * Vector3.UnitY));
            }
            // The loop still watches for AfterRockets seconds, so late bursts sound and flash too.
            if (Clock.Now > end)
                foreach (Particles burnt in rockets) burnt.Stop();
            yield return null;
        }
        End();
    }

    private Particles PlaceRocket(int number, Vector3 position)
    {
        // Of the numbers 0 to 11, gold are 0, 5 and 10; the other odd ones turn red, the other
        // even ones blue.
        bool isGold = number % EveryGold == 0;
        SceneObject made = (isGold ? system.worldParticleRig!.rocketGold : system.worldParticleRig!.rocket)!.Create(parent: rocketHolder);
        Vector3 place = position + new Vector3(chance.Next(2 * Spread) - Spread, 0, chance.Next(2 * Spread) - Spread);
        made.Transform.SetPose(place, Turn.Euler(chance.Next(2 * Lean) - Lean - 90, chance.Next(2 * Lean) - Lean, 0));
        Particles rocket = made.Get<Particles>()!;
        rocket.Stop();
        if (!isGold && rocket.SubEmitter)
            rocket.SubEmitter.StartColor = number % 2 == 1
                ? AnyBetween(system.fireworksRedLight, system.fireworksRedDark)
                : AnyBetween(system.fireworksBlueLight, system.fireworksBlueDark);
        return rocket;
    }

    private static Color AnyBetween(Color a, Color b) => Color.Mix(a, b, (float)chance.NextDouble());

    private void PlayExplosionSound(bool deep, Vector3 place)
    {
        if (!KrSoundManager.Instance) return;
        SoundClip? clip = deep ? system.fireworksExplosionDeep : system.fireworksExplosionSparkels;
        if (!clip) return;
        float pitch = 0.9f + 0.2f * (float)chance.NextDouble(), volume = 0.5f + 0.5f * (float)chance.NextDouble();
        KrSoundManager.Instance.PlayOnce(clip, place, KrSoundType.Fx, volume, pitch, SoundReach).RollOff = RollOff.Linear;
    }

    /// <summary>For one frame the light comes from the sky above the rockets.</summary>
    private IEnumerator Flash(Vector3 lightDirection)
    {
        SunLight? sun = SunLight.Current;
        if (!sun) yield break;
        Quaternion turn = sun.Transform.Rotation;
        Color color = sun.Color;
        IsFlashing = true;
        try
        {
            sun.Transform.Rotation = Turn.Look(lightDirection);
            sun.Color = system.flashColor;
            yield return null;
        }
        finally // also when the show is stopped at this moment
        {
            IsFlashing = false;
            // The sun may have gone during the frame.
            if (sun)
            {
                sun.Transform.Rotation = turn;
                sun.Color = color;
            }
        }
    }

    public void End()
    {
        // Can be called with no show running. Stopping a flash midway runs its finally block,
        // which returns the light.
        routine?.Stop();
        routine = null;
        flashRoutine?.Stop();
        flashRoutine = null;
        if (rocketHolder) rocketHolder.Destroy();
        rocketHolder = null;
    }
}
