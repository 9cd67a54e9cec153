using System.Numerics;
using System.Runtime.InteropServices;

namespace Kr.Engine;

/// <summary>
/// Keeps the view of some places free. A thing between them and the eye fades as a whole, but for its foot, which shows where it stands.
/// What is too large for that, or is all around such a place, is left as it is but for a gap round the player's machine.
/// </summary>
public static class ClearView
{
    /// <summary>Frames in which all things are looked at once.</summary>
    private const int Rounds = 10;

    /// <summary>How fast things fade, per second.</summary>
    private const float Fading = 5;

    /// <summary>Metres beside a line of sight within which a thing hides what is there, and from which on a faded one comes back.</summary>
    private const float Beside = 1.2f, WellBeside = 2;

    /// <summary>Metres before a place where a thing no longer hides it: it stands beside it.</summary>
    private const float Before = 1.6f;

    private static readonly List<ICanFade> faded = [];
    private static int round;

    /// <summary>To be called in each frame, once the eye has its place; without places, everything comes back.</summary>
    public static void Update(Vector3 eye, ReadOnlySpan<Vector3> places, float seconds)
    {
        round = (round + 1) % Rounds;
        Look<MeshRenderer>(CollectionsMarshal.AsSpan(MeshRenderer.All), eye, places);
        Look<PartedMesh>(CollectionsMarshal.AsSpan(PartedMesh.All), eye, places);
        for (int i = faded.Count - 1; i >= 0; i--)
        {
            ICanFade thing = faded[i];
            bool hides = thing.IsDrawn && Hides(thing, eye, places, WellBeside);
            thing.Shown = thing.IsDrawn ? Math.Clamp(thing.Shown + (hides ? -Fading : Fading) * seconds, 0, 1) : 1;
            if (thing.Shown == 1) faded.RemoveAt(i);
        }
    }

    private static void Look<T>(ReadOnlySpan<T> things, Vector3 eye, ReadOnlySpan<Vector3> places) where T : class, ICanFade
    {
        for (int i = round; i < things.Length; i += Rounds)
        {
            T thing = things[i];
            if (thing.Shown < 1 || !thing.IsDrawn) continue;
            thing.Shown = 1;
            if (!Hides(thing, eye, places, Beside)) continue;
            if (Surrounds(thing, places)) thing.Shown = ICanFade.WithGap;
            else faded.Add(thing);
        }
    }

    private static bool Surrounds(ICanFade thing, ReadOnlySpan<Vector3> places)
    {
        foreach (Vector3 place in places) if (thing.Surrounds(place)) return true;
        return false;
    }

    private static bool Hides(ICanFade thing, Vector3 eye, ReadOnlySpan<Vector3> places, float beside)
    {
        Vector4 ball = thing.Place;
        Vector3 middle = new Vector3(ball.X, ball.Y, ball.Z) - eye;
        float reach = ball.W + beside;
        foreach (Vector3 place in places)
        {
            Vector3 way = place - eye;
            float length = way.Length();
            float before = Before + beside;
            if (length <= before) continue;
            float nearest = Math.Clamp(Vector3.Dot(middle, way) / (length * length), 0, 1);
            if ((middle - way * nearest).LengthSquared() < reach * reach
                && thing.Crosses(eye, place - way * (before / length), beside)) return true;
        }
        return false;
    }
}
