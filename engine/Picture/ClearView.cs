using System.Numerics;
using System.Runtime.InteropServices;

namespace Kr.Engine;

/// <summary>
/// Keeps the view of some places free. A thing between them and the eye fades as a whole, except for its foot, which shows where it stands.
/// A machine stays thin from top to bottom. What is too large for that, is all around such a place, or carries what would then hang in the
/// air, is left as it is except for a gap round the player's machine. What he works on top of only has one where it hides his hook.
/// </summary>
public static class ClearView
{
    /// <summary>Parts of which one is looked at in a frame, and how many in a second, however few frames that has.</summary>
    private const int Parts = 10, PartsPerSecond = 60;

    /// <summary>Seconds by which the eye is thought ahead: what it comes behind is gone by then.</summary>
    private const float Ahead = 0.4f;

    /// <summary>Metres in a frame with which the eye looks at something else: nobody has to see things fade there.</summary>
    private const float Leap = 8;

    /// <summary>How fast things fade and, more softly, come back, per second.</summary>
    private const float Fading = 5, Returning = 2;

    /// <summary>Seconds for which a thing stays away after it last hid something, and after which it is looked at again.</summary>
    private const float StaysAway = 0.5f, LooksAgain = 0.2f;

    /// <summary>How fast the speed that counts follows the eye's own, per second: that trembles from frame to frame.</summary>
    private const float Steadying = 10;

    /// <summary>
    /// Metres beside a line of sight within which a thing hides what is there, and from which on a faded one comes back. The line leads to
    /// the middle of a machine: what only hides its outer side stays.
    /// </summary>
    private const float Beside = 0.7f, WellBeside = 1.4f;

    /// <summary>
    /// Metres before a place at which the line of sight to it ends: what stands there, stands beside it. The room beside the line counts at
    /// its end, too, so a faded thing stays away until it is well beside the place.
    /// </summary>
    private const float Before = 2.8f;

    /// <summary>The same for the hook: that is small, and hides behind a wall right before it.</summary>
    private const float BeforeHook = 0.4f;

    /// <summary>
    /// Metres round the eye within which a post is as large in the picture as a house, so that it gives way wherever it stands before the
    /// machine; and the share of the way there after which it hides nothing.
    /// </summary>
    private const float RightBeforeEye = 5, ShareBeforeMachine = 0.7f;

    /// <summary>Metres round a place that belong to it: while none of that is in the picture, nothing is in the way.</summary>
    public const float AroundPlace = 1;

    /// <summary>What the player works with and, in W, how far round it his own cab gives way; 0 for no tool.</summary>
    public static Vector4 Tool { get; set; }

    private static readonly List<Faded> faded = [];
    private static int part;
    private static Vector3 lastEye, speed;

    /// <param name="End">Its looks while it hides something: 0, or <see cref="FadingComponent.WithGap"/>.</param>
    /// <param name="Idle">Seconds since it last hid something.</param>
    private record struct Faded(FadingComponent Thing, float End, float Idle);

    /// <summary>To be called in each frame, once the eye has its place; without places, everything comes back.</summary>
    /// <param name="footing">Places on top of things that never vanish.</param>
    /// <param name="hook">What is seen through those, too.</param>
    /// <param name="isHookFree">No wall is before the hook. The box round a thing may still be: that is larger.</param>
    /// <param name="picture">What the eye sees, if not all. What is all around a place outside of that still doesn't vanish.</param>
    public static void Update(Vector3 eye, ReadOnlySpan<Vector3> places, ReadOnlySpan<Vector3> footing, float seconds, Vector3? hook = null,
        bool isHookFree = false, Frustum? picture = null)
    {
        Vector3 way = eye - lastEye;
        lastEye = eye;
        bool leaps = way.LengthSquared() > Leap * Leap;
        if (leaps) seconds = 1;
        if (leaps) speed = Vector3.Zero;
        else if (seconds > 0) speed = Vector3.Lerp(speed, way / seconds, MathF.Min(1, Steadying * seconds));
        var sight = new Sight(eye, eye + speed * Ahead, places, footing, hook, isHookFree, picture);
        for (int i = Math.Clamp((int)(seconds * PartsPerSecond + 0.5f), 1, Parts); i > 0; i--)
        {
            part = (part + 1) % Parts;
            Look<MeshRenderer>(CollectionsMarshal.AsSpan(MeshRenderer.All), sight);
            Look<PartedMesh>(CollectionsMarshal.AsSpan(PartedMesh.All), sight);
        }
        for (int i = faded.Count - 1; i >= 0; i--)
        {
            (FadingComponent thing, float end, float idle) = faded[i];
            idle += seconds;
            float looks = idle >= LooksAgain && thing.IsDrawn ? sight.LooksOf(thing, WellBeside) : 1;
            if (looks != 1)
            {
                end = looks;
                idle = 0;
            }
            faded[i] = new(thing, end, idle);
            thing.Shown = thing.IsDrawn ? Towards(thing.Shown, idle < StaysAway ? end : 1, seconds) : 1;
            if (thing.Shown == 1) faded.RemoveAt(i);
        }
    }

    private static float Towards(float shown, float end, float seconds)
    {
        float step = (end == 1 ? Returning : Fading) * seconds;
        return shown + Math.Clamp(end - shown, -step, step);
    }

    private static void Look<T>(ReadOnlySpan<T> things, in Sight sight) where T : FadingComponent
    {
        for (int i = part; i < things.Length; i += Parts)
        {
            T thing = things[i];
            if (thing.Shown != 1 || sight.IsFarFrom(thing.Place) || !thing.IsDrawn) continue;
            float looks = sight.LooksOf(thing, Beside);
            if (looks != 1) faded.Add(new(thing, looks, 0));
        }
    }

    /// <summary>The lines from the eye to the places, now and soon.</summary>
    private readonly ref struct Sight
    {
        /// <summary>Where the eye is now, and where it will soon be.</summary>
        private readonly Vector3 eye, next;
        private readonly ReadOnlySpan<Vector3> places, footing;
        private readonly Vector3? hook;
        private readonly bool isHookFree;
        private readonly Frustum? picture;

        /// <summary>A beam from the eye that holds all lines of sight, given by its way and half its width.</summary>
        private readonly Vector3 beam;
        private readonly float beamWidth;

        public Sight(Vector3 eye, Vector3 next, ReadOnlySpan<Vector3> places, ReadOnlySpan<Vector3> footing, Vector3? hook, bool isHookFree,
            Frustum? picture)
        {
            this.picture = picture;
            this.hook = hook;
            this.isHookFree = isHookFree;
            this.eye = eye;
            this.next = next;
            this.places = places;
            this.footing = footing;
            Vector3 middle = Vector3.Zero;
            foreach (Vector3 place in places) middle += place / places.Length;
            beam = middle - eye;
            beamWidth = Vector3.Distance(eye, next);
            foreach (Vector3 place in places) beamWidth = MathF.Max(beamWidth, Vector3.Distance(place, middle));
            beamWidth += WellBeside;
        }

        /// <summary>Tells at once of most things that they hide nothing.</summary>
        /// <param name="ball">The thing's <see cref="FadingComponent.Place"/>.</param>
        public bool IsFarFrom(Vector4 ball)
        {
            if (places.IsEmpty) return true;
            Vector3 middle = new Vector3(ball.X, ball.Y, ball.Z) - eye;
            float nearest = Math.Clamp(Vector3.Dot(middle, beam) / beam.LengthSquared(), 0, 1);
            float reach = ball.W + beamWidth;
            return (middle - beam * nearest).LengthSquared() > reach * reach;
        }

        /// <summary>What a thing is to look like: 1 for whole, see <see cref="FadingComponent.Shown"/>.</summary>
        public float LooksOf(FadingComponent thing, float beside)
        {
            bool isFooting = IsFooting(thing);
            if (isFooting || thing.CarriesThings)
                return !HidesWork(thing, isFooting, beside - Beside) ? 1 : IsEyeIn(thing) ? 0 : FadingComponent.WithGap;
            if (!HidesAny(thing, beside) && !IsBeforeEye(thing, beside - Beside)) return 1;
            return thing.Shown >= 1 && IsWithin(thing) ? FadingComponent.WithGap : 0;
        }

        /// <summary>
        /// What is to stay whole gets no gap for what one sees beside it. At work with a hook, that is round the hook; and a house over
        /// which that hangs is what one looks at. Only walls are asked for: a parked truck has its gap in any case.
        /// </summary>
        private bool HidesWork(FadingComponent thing, bool isFooting, float beside) =>
            hook is { } place && thing is not PartedMesh
                ? !isHookFree && !thing.Bears(place) && Hides(thing, place, beside, BeforeHook)
                : !isFooting && HidesAny(thing, beside);

        /// <summary>From within an unfinished house one sees its pillars all over the picture, and nothing of what it carries.</summary>
        private bool IsEyeIn(FadingComponent thing) =>
            hook is null && !IsWithin(thing) && thing.Crosses(eye, eye + 0.1f * Vector3.UnitY, 0);

        private bool HidesAny(FadingComponent thing, float beside)
        {
            foreach (Vector3 place in places) if (Hides(thing, place, beside, Before) && IsInPicture(place)) return true;
            return false;
        }

        private bool IsBeforeEye(FadingComponent thing, float beside)
        {
            if (!thing.IsPost || places.IsEmpty) return false;
            Vector4 ball = thing.Place;
            Vector3 middle = new(ball.X, ball.Y, ball.Z);
            if (Vector3.Dot(middle - eye, beam) < 0) return false;
            foreach (Vector3 place in places)
            {
                float far = DistanceOnMap(place); // near by, the eye is in the cab
                if (far < RightBeforeEye || DistanceOnMap(middle) > ShareBeforeMachine * far) return false;
            }
            return thing.Crosses(eye, eye with { Y = middle.Y }, RightBeforeEye + beside);
        }

        private float DistanceOnMap(Vector3 place) => ((place - eye) with { Y = 0 }).Length();

        private bool IsInPicture(Vector3 place) => picture is not { } seen || seen.Sees(place, AroundPlace);

        private bool IsWithin(FadingComponent thing)
        {
            foreach (Vector3 place in places) if (thing.Surrounds(place)) return true;
            return false;
        }

        private bool IsFooting(FadingComponent thing)
        {
            foreach (Vector3 place in footing) if (thing.Bears(place)) return true;
            return false;
        }

        private bool Hides(FadingComponent thing, Vector3 place, float beside, float before) =>
            IsBetween(thing, eye, place, beside, before) || next != eye && IsBetween(thing, next, place, beside, before);

        private static bool IsBetween(FadingComponent thing, Vector3 from, Vector3 place, float beside, float before)
        {
            Vector3 way = place - from;
            float length = way.Length();
            if (length <= before) return false;
            Vector4 ball = thing.Place;
            Vector3 middle = new Vector3(ball.X, ball.Y, ball.Z) - from;
            float reach = ball.W + beside, nearest = Math.Clamp(Vector3.Dot(middle, way) / (length * length), 0, 1);
            return (middle - way * nearest).LengthSquared() < reach * reach
                && thing.Crosses(from, place - way * (before / length), beside);
        }
    }
}
