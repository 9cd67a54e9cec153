using System.Numerics;
using Kr;
using Kr.Content.World.TestTrack;
using Kr.Engine;
using Kr.MachineSystem;

namespace Journeys;

/// <summary>Records what leaves the mixer, and measures it as an ear would.</summary>
public abstract class SoundJourney : Journey
{
    /// <summary>Decibels that nothing may come nearer to the loudspeakers' limit.</summary>
    private const float Headroom = -3;

    /// <summary>Starts of one clip in a second above which it is no longer heard as single sounds.</summary>
    protected virtual int MostStarts => 8;

    private readonly List<string> faults = [], marks = [];
    private SoundRecording recording = null!;
    private float peak = float.NegativeInfinity;

    protected override bool IsSeen => false;

    protected static KrMachine Machine => KrMachineManager.CurrentMachine!;

    protected float Now => recording.Length;

    protected sealed override void Play()
    {
        using (recording = new SoundRecording())
        {
            try { PlayAndListen(); }
            finally { Save(Name); }
            Console.WriteLine($"peak {peak:0.0} dB");
            Expect(peak < Headroom, $"nothing comes near the loudspeakers' limit ({peak:0.0} dB)");
            CountStarts();
            Check(faults.Count == 0, string.Join("\n", faults));
        }
    }

    /// <summary>Puts the player into a machine at a place of the yard, seen from its middle.</summary>
    protected void Sit(KrMachine.MachineID id, Vector3 at, float heading)
    {
        if (!KrMachineManager.Instance.GetMachine(id)) Spawn(id, Yard.Middle + at, heading);
        Step();
        SitIn(id);
        Put(at, heading);
        Pass(1.5f);
    }

    protected static void Put(Vector3 at, float heading) =>
        Machine.SetObject(Yard.Middle + at, Turn.Euler(0, heading, 0), SetObjectParams.None, ResetObjectType.SetPosition);

    /// <summary>The script.</summary>
    protected abstract void PlayAndListen();

    /// <summary>Keeps what was heard so far in out/NAME.wav, with a list of what happens when, and begins anew.</summary>
    protected void Save(string name)
    {
        if (recording.Samples.Length == 0) return;
        string path = Path.Combine(Harness.OutFolder, name.Replace('/', '-'));
        recording.SaveWave(path + ".wav");
        File.WriteAllLines(path + ".txt", marks);
        Forget();
    }

    /// <summary>Drops what was heard so far.</summary>
    protected void Forget()
    {
        peak = MathF.Max(peak, recording.Peak);
        recording.Forget();
        marks.Clear();
    }

    /// <summary>Notes for whoever listens to the recording what begins now.</summary>
    protected void Mark(string what) => marks.Add(FormattableString.Invariant($"{Second,6:0.0} s  {what}"));

    /// <summary>Notes when a clip began.</summary>
    protected void MarkStart(string clip, float since, string what)
    {
        float at = recording.Starts.First(start => start.At >= since && start.Clip.Contains(clip, StringComparison.Ordinal)).At;
        marks.Add(FormattableString.Invariant($"{Second - Now + at,6:0.0} s  {what}"));
        marks.Sort(StringComparer.Ordinal);
    }

    /// <summary>Of the recording that is being made.</summary>
    private float Second => recording.Samples.Length / 2 / (float)SoundRecording.Rate;

    /// <summary>Notes what is wrong, and goes on listening.</summary>
    protected void Expect(bool holds, string what)
    {
        if (!holds) faults.Add(what);
    }

    /// <summary>How loud it is meanwhile, in loudness units below the loudspeakers' limit.</summary>
    protected float LoudnessOf(string what, Action play)
    {
        Mark(what);
        int from = recording.Samples.Length;
        play();
        float loudness = Loudness.Of(recording.Samples[from..], SoundRecording.Rate);
        Console.WriteLine($"{what}: {loudness:0.0} LU");
        return loudness;
    }

    /// <summary>How alike the two ears hear the last seconds: 1 when all sits in the middle of the head.</summary>
    protected double LikenessOfEars(float seconds)
    {
        ReadOnlySpan<float> last = Last(seconds);
        double left = 0, right = 0, both = 0;
        for (int i = 0; i < last.Length; i += 2)
        {
            left += last[i] * last[i];
            right += last[i + 1] * last[i + 1];
            both += last[i] * last[i + 1];
        }
        return both / Math.Sqrt(left * right + 1e-20);
    }

    /// <summary>
    /// Whether the last seconds go round and round: 1 when some part of them is followed by the same again, within ten seconds. A tune that
    /// comes back is never played quite alike.
    /// </summary>
    protected double Groove()
    {
        const int Every = 24, Rate = SoundRecording.Rate / Every, Window = 3 * Rate, Shortest = Rate / 4, Longest = 10 * Rate;
        ReadOnlySpan<float> last = Last((Window + Longest) / (float)Rate);
        var heard = new float[Window + Longest];
        for (int i = 0; i < heard.Length; i++)
            foreach (float sample in last.Slice(i * Every * 2, Every * 2)) heard[i] += sample;
        ReadOnlySpan<float> first = heard.AsSpan(0, Window);
        float own = Product(first, first), most = 0;
        for (int lag = Shortest; lag < Longest; lag++)
        {
            ReadOnlySpan<float> later = heard.AsSpan(lag, Window);
            most = MathF.Max(most, Product(first, later) / MathF.Sqrt(own * Product(later, later) + 1e-20f));
        }
        return most;
    }

    private static float Product(ReadOnlySpan<float> a, ReadOnlySpan<float> b)
    {
        var sum = Vector<float>.Zero;
        for (int i = 0; i <= a.Length - Vector<float>.Count; i += Vector<float>.Count)
            sum += new Vector<float>(a[i..]) * new Vector<float>(b[i..]);
        return Vector.Sum(sum);
    }

    private ReadOnlySpan<float> Last(float seconds) => recording.Samples[^((int)(seconds * SoundRecording.Rate) * 2)..];

    protected bool HasBegun(string clip, float from, float to) => recording.Starts.Any(start =>
        start.At >= from && start.At <= to && start.Clip.Contains(clip, StringComparison.Ordinal));

    private void CountStarts()
    {
        foreach (var clip in recording.Starts.Where(static start => !start.Loops).GroupBy(static start => start.Clip))
        {
            float[] starts = [.. clip.Select(static start => start.At)];
            int most = 0;
            for (int first = 0, last = 0; last < starts.Length; last++)
            {
                while (starts[last] - starts[first] >= 1) first++;
                most = Math.Max(most, last - first + 1);
            }
            Console.WriteLine($"{clip.Key}: {starts.Length} times, {most} in a second");
            Expect(most <= MostStarts, $"{clip.Key} begins at most {MostStarts} times in a second ({most})");
        }
    }
}
