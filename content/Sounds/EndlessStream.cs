namespace Kr.Content.Sounds;

/// <summary>
/// Makes a sound without beginning or end from a loop, and lays it round the listener. Each ear hears pieces from anywhere in the loop,
/// which flow into one another: nothing comes back in the same order.
/// </summary>
internal sealed class EndlessStream(short[] loop) : ISoundStream
{
    /// <summary>Each ear hears a little of the other's, and both together are as loud as the loop.</summary>
    private const float Near = 0.67f, Far = 0.22f;

    private readonly Ear left = new(loop), right = new(loop);

    public int Rate => Wave.Rate;

    public int Channels => 2;

    /// <summary>Whoever plays it counts in turns of the loop.</summary>
    public long SampleCount => loop.Length;

    public int Read(float[] into)
    {
        for (int i = 0; i < into.Length; i += 2)
        {
            float onLeft = left.Next(), onRight = right.Next();
            into[i] = Near * onLeft + Far * onRight;
            into[i + 1] = Near * onRight + Far * onLeft;
        }
        return into.Length;
    }

    /// <summary>It is the same everywhere.</summary>
    public void Seek(long sample) { }

    public void Dispose() { }

    private sealed class Ear(short[] loop)
    {
        private const int Overlap = Wave.Rate * 3 / 2, Shortest = 5 * Wave.Rate / 2, Longest = 6 * Wave.Rate;

        private int going, coming = Random.Shared.Next(loop.Length), at = Overlap, end = Shortest;

        public float Next()
        {
            if (at == end) Turn();
            float heard = loop[coming];
            if (at < Overlap)
            {
                // Both halves of a cross-fade are noise, whose powers add up.
                var (rise, fall) = MathF.SinCos(at * MathF.PI / 2 / Overlap);
                heard = rise * heard + fall * loop[going];
            }
            going = After(going);
            coming = After(coming);
            at++;
            return heard / short.MaxValue;
        }

        private void Turn()
        {
            going = coming;
            coming = Random.Shared.Next(loop.Length);
            at = 0;
            end = Random.Shared.Next(Shortest, Longest);
        }

        private int After(int sample) => sample + 1 == loop.Length ? 0 : sample + 1;
    }
}
