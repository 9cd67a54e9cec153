using System.Numerics;

namespace Kr.Engine;

/// <summary>Chooses the lamps that light a picture: the nearest, the last of them fading so that none is seen to jump.</summary>
internal sealed class LampList
{
    private Lamp[] lamps = new Lamp[64];
    private float[] distances = new float[64];

    public int Count { get; private set; }

    public Lamp this[int index] => lamps[index];

    /// <summary>0 for a lamp about to give way to a nearer one, up to 1.</summary>
    public float StrengthOf(int index) => Math.Clamp((farthest - distances[index]) / MathF.Max(MathF.Abs(farthest) * 0.15f, 1), 0, 1);

    /// <summary>Metres up to which all lamps are in the list. Beyond, only light maps tell of them.</summary>
    public float Reach => Math.Clamp(farthest, 0, MostReach);

    private const float MostReach = 150;

    private float farthest;

    public void Choose(in View view, int most)
    {
        if (lamps.Length < Lamp.All.Count)
        {
            lamps = new Lamp[Lamp.All.Count * 2];
            distances = new float[Lamp.All.Count * 2];
        }
        int found = 0;
        foreach (Lamp lamp in Lamp.All)
        {
            Vector3 at = lamp.Transform.Position;
            if (lamp.Strength <= 0 || lamp.Range <= 0 || !view.Frustum.Sees(at, lamp.Range)) continue;
            lamps[found] = lamp;
            // Negative for all that light the viewer's own surroundings: were these alike, none of them would be the nearest.
            distances[found] = Vector3.Distance(at, view.Eye) - lamp.Range * 0.5f;
            found++;
        }
        distances.AsSpan(0, found).Sort(lamps.AsSpan(0, found));
        Count = Math.Min(found, most);
        farthest = found > most ? distances[most] : float.MaxValue;
    }
}
