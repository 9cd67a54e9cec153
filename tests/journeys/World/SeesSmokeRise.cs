/*
 * Looks at three effects and makes sure that each rests while the camera is turned away and runs
 * again when it turns back. Play chooses the places, by the name of a thing through Find or from a
 * parcel, and See does the rest with the nearest effect of the given name.
 */
using System.Numerics;
using Kr;
using Kr.Content.World;
using Kr.Engine;
using Kr.Events;
using Kr.VisualFx;

namespace Journeys;

/// <summary>Fountains run, chimneys smoke and the streets of the city steam, also after the player has looked elsewhere.</summary>
public sealed class SeesSmokeRise : WorldViews
{
    protected override int Reach => 3;

    protected override void Play()
    {
        LoadWorld();
        KrQualitySettings.WorldParticles = true;
        PictureSettings.Apply(QualityOr(PictureLevel.Medium));
        KrEvents.GameStarted.Fire(null, new KrGameStartedArgs(true)); // from now on the camera manager knows where the camera is
        KrVisualFxSystem.Instance.SetDaytime(0.42f, instant: true);

        See("Fountain", Find("Fountain"), new(8, 5, -9), new(0, 2.5f, 0));
        See("FactorySteam", Find("Chimney"), new(-30, 40, -150), new(0, 75, 0));
        // The camera still stands where See left it at the chimney. The day is put back before the
        // next effect.
        KrVisualFxSystem.Instance.SetDaytime(0.95f, instant: true);
        Pass(0.5f);
        Picture("Beacons");
        KrVisualFxSystem.Instance.SetDaytime(0.42f, instant: true);
        See("CitySteam", Layout.Shared["BankEVO3"].At(0, 0).At(0), new(-4, 2.5f, -9), new(0, 1, 0));
    }

    /// <summary>Looks at the effect that is nearest to a place.</summary>
    private void See(string effect, Vector3 place, Vector3 from, Vector3 at)
    {
        place.Y = Layout.Shared.Ground.HeightAt(place.OnMap());
        LoadRound(place);
        // Resting effects are inactive, so they have to be included or they would be missed.
        Particles[] all = [.. KrVisualFxSystem.Instance.particlePool!.Object.GetAllInChildren<Particles>(includeInactive: true)
            .Where(particles => particles.Object.Name == effect)];
        Check(all.Length > 0, $"there is an effect called {effect}");
        Particles nearest = all.MinBy(particles => Vector3.Distance(particles.Transform.Position, place))!;
        // An effect may sit high up, as on a chimney; both offsets count from the ground below it.
        Vector3 foot = nearest.Transform.Position;
        foot.Y = Layout.Shared.Ground.HeightAt(foot.OnMap());

        Transform eye = Camera.Main!.Transform;
        eye.Position = foot + from;
        // Looks straight away from the effect: for the fountain the eye is at (8, 5, -9) from its
        // foot and looks at (16, 10, -18).
        eye.LookAt(foot + 2 * from);
        // It must have come to rest first, or the wait below would prove nothing about its
        // starting again.
        Until(() => !nearest.Object.ActiveSelf, $"{effect} rests behind the player's back", 20);
        eye.LookAt(foot + at);
        Until(() => nearest.Count > 0, $"{effect} is seen again", 20);
        Pass(0.5f);
        Picture(effect);
    }

    /// <summary>
    /// Goes through the tiles from west to east, and in each column from south to north, and gives
    /// the first match. It throws if there is none, so callers needn't test the result.
    /// </summary>
    private static Vector3 Find(string item)
    {
        for (float x = Plan.Tiled.West; x < Plan.Tiled.East; x += Tile.Size)
            for (float z = Plan.Tiled.South; z < Plan.Tiled.North; z += Tile.Size)
                foreach (Thing thing in Layout.Shared.Lots.Things.At(new(x + Tile.Size / 2, z + Tile.Size / 2)))
                    if (thing.Item.Name == item) return thing.At;
        throw new JourneyException($"nothing in the world is called {item}");
    }
}
