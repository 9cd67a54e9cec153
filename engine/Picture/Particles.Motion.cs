/*
 * Moves particles step by step and writes them out for drawing. The living ones fill the first
 * Count places of alive, in no lasting order: Begin appends, and End fills the hole with the last.
 * Move adds new particles, then ages and moves them all and renews the bounds; Show only reads.
 */
using System.Numerics;

namespace Kr.Engine;

public sealed partial class Particles
{
    /// <summary>Bounds of all particles in the air.</summary>
    internal Bounds WorldBounds { get; private set; }

    private void Move(float seconds)
    {
        if (IsPlaying && Emits)
        {
            // Fractions carry over: a rate of 10 at 0.016 seconds owes 0.16 a step, so the seventh
            // step emits one. The limit keeps a long step from owing more than MostAlive.
            owed += MathF.Min(Rate * seconds, MostAlive);
            int due = (int)owed;
            owed -= due;
            if (due > 0) Emit(due);
        }
        if (Count == 0) return;
        Vector3 pull = (gravity * Gravity + WorldForce) * seconds, low = new(float.MaxValue), high = new(float.MinValue);
        // Never below 0, or strong drag in a long step would turn the speed round.
        float kept = MathF.Max(0, 1 - Drag * seconds), largest = 0;
        // Runs backwards because End puts the last particle into place i, and that one has already
        // been moved.
        for (int i = Count - 1; i >= 0; i--)
        {
            ref Particle p = ref alive[i];
            p.Age += seconds;
            p.Speed = (p.Speed + pull) * kept;
            p.At += p.Speed * seconds;
            p.Turn += p.Spin * seconds;
            if (p.At.Y < Floor)
            {
                p.At.Y = Floor;
                p.Speed = Vector3.Zero;
            }
            if (p.Age >= p.Life)
            {
                // Place i may now hold another particle, so p must not be used after this.
                End(i);
                continue;
            }
            low = Vector3.Min(low, p.At);
            high = Vector3.Max(high, p.At);
            largest = MathF.Max(largest, p.Size);
        }
        var margin = new Vector3(largest * MathF.Max(1, Growth));
        WorldBounds = Count > 0 ? Bounds.FromMinMax(low - margin, high + margin) : default;
    }

    /// <summary>
    /// Reads the place before the slot is overwritten, as the particles of Heir start there.
    /// </summary>
    private void End(int index)
    {
        Vector3 at = alive[index].At;
        alive[index] = alive[--Count];
        if (!Heir) return;
        for (int i = HeirCount; i > 0 && Heir.Count < Heir.MostAlive; i--) Heir.Begin(at, Heir.Aim());
    }

    /// <summary>
    /// Callers must check that Count is below MostAlive; otherwise a full array may not grow and
    /// the write fails.
    /// </summary>
    private void Begin(Vector3 at, Vector3 way)
    {
        if (Count == alive.Length) Array.Resize(ref alive, Math.Min(MostAlive, alive.Length * 2));
        // The least life of 0.01 keeps Age / Life in Show from dividing by zero.
        alive[Count++] = new Particle
        {
            At = at, Speed = way * (StartSpeed * Vary()), Life = MathF.Max(0.01f, StartLife * Vary()), Size = StartSize * Vary(),
            Turn = Any(0, MathF.Tau), Spin = Any(-0.6f, 0.6f), Tone = Any(0.85f, 1.1f),
        };
        WorldBounds = Count == 1 ? new Bounds(at, Vector3.One * StartSize) : WorldBounds.Including(at);
    }

    /// <summary>A direction within the cone round the forward axis.</summary>
    private Vector3 Aim()
    {
        // The root spreads directions evenly over the cone instead of crowding its axis: at a
        // Spread of 15, a draw of 0.25 tilts by 7.5 degrees.
        float turn = Any(0, MathF.Tau), tilt = MathF.Sqrt(Any(0, 1)) * Spread * (MathF.PI / 180);
        var (sin, cos) = MathF.SinCos(tilt);
        var (s, c) = MathF.SinCos(turn);
        return Transform.ToWorldDirection(new(sin * c, sin * s, cos));
    }

    private float Vary() => 1 + Variation * Any(-1, 1);

    private float Any(float from, float to)
    {
        // The state must not be 0, or it would stay 0. Its upper 24 bits make a fraction below 1.
        chance ^= chance << 13;
        chance ^= chance >> 17;
        chance ^= chance << 5;
        return from + (to - from) * (chance >> 8) / 16777216f;
    }

    /// <summary>Lengthens a mesh along its way.</summary>
    private Matrix4x4 Along(Vector3 speed) =>
        Matrix4x4.CreateScale(1, 1, 1 + Stretch * speed.Length()) * Matrix4x4.CreateFromQuaternion(Turn.Look(speed));

    /// <summary>Writes one instance for each particle in the air.</summary>
    internal void Show(Span<Instance> into)
    {
        Vector4 start = StartColor;
        for (int i = 0; i < Count; i++)
        {
            ref Particle p = ref alive[i];
            float t = p.Age / p.Life, size = p.Size * (1 + (Growth - 1) * t);
            Vector4 color = start * (Vector4)ColorOverLife.At(t) * new Vector4(p.Tone, p.Tone, p.Tone, 1);
            Matrix4x4 turned = Mesh is null ? Matrix4x4.Identity
                : Stretch > 0 ? Along(p.Speed) : Matrix4x4.CreateFromYawPitchRoll(p.Turn * 3, p.Turn * 5, 0);
            turned *= size;
            // Set after scaling, which would otherwise multiply the place too.
            turned.Translation = p.At;
            into[i] = new Instance(turned, color, p.Turn, receivesShadows: true);
        }
    }
}
