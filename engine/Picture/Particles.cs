using System.Numerics;

namespace Kr.Engine;

/// <summary>
/// Smoke, dust, sparks or clods that leave along the object's forward axis and then go their own way in the world.
/// Without a mesh they are soft sprites. They run in scaled time; <see cref="Advance"/> moves them on by hand.
/// </summary>
public sealed class Particles : Component, IFrameHook
{
    internal static readonly List<Particles> All = [];

    /// <summary>In so many steps an effect catches up with the time in which nobody saw it.</summary>
    private const int SettlingSteps = 60;

    private static readonly Vector3 gravity = new(0, -9.81f, 0);

    private Particle[] alive = new Particle[64];
    private float owed;
    private uint chance = 2463534242;

    private struct Particle
    {
        public Vector3 At, Speed;
        public float Age, Life, Size, Rotation, Spin, Tone;
    }

    /// <summary>New particles a second while playing.</summary>
    public float Rate { get; set; } = 10;

    /// <summary>False adds no new particles; those in the air finish.</summary>
    public bool Emits { get; set; } = true;

    public bool PlaysAtOnce { get; set; } = true;

    /// <summary>Most particles in the air at once; further ones wait.</summary>
    public int MostAlive { get; set; } = 300;

    public float StartSpeed { get; set; } = 1;

    public float StartSize { get; set; } = 1;

    /// <summary>Seconds that a particle lasts.</summary>
    public float StartLife { get; set; } = 2;

    public Color StartColor { get; set; } = Color.White;

    /// <summary>By how much speed, size and life differ from one to the next, 0 to 1.</summary>
    public float Variation { get; set; } = 0.3f;

    /// <summary>Size at the end as a multiple of that at the start.</summary>
    public float Growth { get; set; } = 1;

    /// <summary>Multiplies <see cref="StartColor"/>.</summary>
    public Gradient ColorOverLife { get; set; } = new((0, Color.White), (1, new Color(1, 1, 1, 0)));

    /// <summary>Share of gravity: 1 falls like a stone, below 0 rises.</summary>
    public float Gravity { get; set; }

    /// <summary>Share of its speed that the air takes from a particle in a second.</summary>
    public float Drag { get; set; }

    /// <summary>Acceleration along the world's axes, such as the wind's.</summary>
    public Vector3 WorldForce { get; set; }

    /// <summary>Half the angle of the cone in which they leave, in degrees.</summary>
    public float Spread { get; set; } = 15;

    /// <summary>Size of the box around the object in which particles start.</summary>
    public Vector3 Box { get; set; }

    /// <summary>Metres at which a particle that hits the ground's height stops; far below by default.</summary>
    public float Floor { get; set; } = -1000;

    public Mesh? Mesh { get; set; }

    /// <summary>How much longer a mesh becomes for each metre per second. It then flies along its depth; at 0 it tumbles.</summary>
    public float Stretch { get; set; }

    /// <summary>Null draws soft puffs for sprites and the world's surfaces for meshes.</summary>
    public Material? Material { get; set; }

    /// <summary>Throws <see cref="SubEmitterCount"/> particles from where each of this one's ends: a rocket's stars.</summary>
    public Particles? SubEmitter { get; set; }

    public int SubEmitterCount { get; set; } = 20;

    /// <summary>Not drawn beyond this distance; 0 draws at any.</summary>
    public float EndDistance { get; set; } = 250;

    public bool IsPlaying { get; private set; }

    /// <summary>Number of particles in the air.</summary>
    public int Count { get; private set; }

    public void Play() => IsPlaying = true;

    /// <summary>Plays as if it had gone on all the time: nobody turns round and sees smoke begin.</summary>
    public void PlaySettled()
    {
        Play();
        for (int i = 0; i < SettlingSteps; i++) Advance(StartLife / SettlingSteps, withChildren: false);
    }

    /// <summary>Ends the stream; particles in the air finish, or vanish at once.</summary>
    public void Stop(bool clear = false)
    {
        IsPlaying = false;
        owed = 0;
        if (clear) Count = 0;
    }

    public void Emit(int count)
    {
        Matrix4x4 place = Transform.LocalToWorld;
        for (; count > 0 && Count < MostAlive; count--)
            Begin(Vector3.Transform(Box * new Vector3(Any(-0.5f, 0.5f), Any(-0.5f, 0.5f), Any(-0.5f, 0.5f)), place), Aim());
    }

    public void OnFrame() => Advance(Clock.Delta, withChildren: false);

    public void Advance(float seconds, bool withChildren = true)
    {
        if (seconds > 0) Move(seconds);
        if (!withChildren) return;
        for (int i = 0; i < Transform.ChildCount; i++)
            foreach (Component c in Transform.GetChild(i).Object.Components)
                if (c is Particles below) below.Advance(seconds);
    }

    protected internal override void OnEnable()
    {
        All.Add(this);
        if (PlaysAtOnce) Play();
    }

    protected internal override void OnDisable()
    {
        All.Remove(this);
        Stop(clear: true);
    }

    /// <summary>Bounds of all particles in the air.</summary>
    internal Bounds WorldBounds { get; private set; }

    private void Move(float seconds)
    {
        if (IsPlaying && Emits)
        {
            owed += MathF.Min(Rate * seconds, MostAlive);
            int due = (int)owed;
            owed -= due;
            if (due > 0) Emit(due);
        }
        if (Count == 0) return;
        Vector3 pull = (gravity * Gravity + WorldForce) * seconds, low = new(float.MaxValue), high = new(float.MinValue);
        float kept = MathF.Max(0, 1 - Drag * seconds), largest = 0;
        for (int i = Count - 1; i >= 0; i--)
        {
            ref Particle p = ref alive[i];
            p.Age += seconds;
            p.Speed = (p.Speed + pull) * kept;
            p.At += p.Speed * seconds;
            p.Rotation += p.Spin * seconds;
            if (p.At.Y < Floor)
            {
                p.At.Y = Floor;
                p.Speed = Vector3.Zero;
            }
            if (p.Age >= p.Life)
            {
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

    private void End(int index)
    {
        Vector3 at = alive[index].At;
        alive[index] = alive[--Count];
        if (!SubEmitter) return;
        for (int i = SubEmitterCount; i > 0 && SubEmitter.Count < SubEmitter.MostAlive; i--) SubEmitter.Begin(at, SubEmitter.Aim());
    }

    private void Begin(Vector3 at, Vector3 direction)
    {
        if (Count == alive.Length) Array.Resize(ref alive, Math.Min(MostAlive, alive.Length * 2));
        alive[Count++] = new Particle
        {
            At = at, Speed = direction * (StartSpeed * Vary()), Life = MathF.Max(0.01f, StartLife * Vary()), Size = StartSize * Vary(),
            Rotation = Any(0, MathF.Tau), Spin = Any(-0.6f, 0.6f), Tone = Any(0.85f, 1.1f),
        };
        WorldBounds = Count == 1 ? new Bounds(at, Vector3.One * StartSize) : WorldBounds.Including(at);
    }

    /// <summary>A direction within the cone round the forward axis.</summary>
    private Vector3 Aim()
    {
        float angle = Any(0, MathF.Tau), tilt = MathF.Sqrt(Any(0, 1)) * Spread * (MathF.PI / 180);
        var (sin, cos) = MathF.SinCos(tilt);
        var (s, c) = MathF.SinCos(angle);
        return Transform.ToWorldDirection(new(sin * c, sin * s, cos));
    }

    private float Vary() => 1 + Variation * Any(-1, 1);

    private float Any(float from, float to)
    {
        chance ^= chance << 13;
        chance ^= chance >> 17;
        chance ^= chance << 5;
        return from + (to - from) * (chance >> 8) / 16777216f;
    }

    /// <summary>Lengthens a mesh along its velocity.</summary>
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
            Matrix4x4 matrix = Mesh is null ? Matrix4x4.Identity
                : Stretch > 0 ? Along(p.Speed) : Matrix4x4.CreateFromYawPitchRoll(p.Rotation * 3, p.Rotation * 5, 0);
            matrix *= size;
            matrix.Translation = p.At;
            into[i] = new Instance(matrix, color, p.Rotation, receivesShadows: true);
        }
    }
}
