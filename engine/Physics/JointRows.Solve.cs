using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Runtime.Intrinsics;
using Jitter2.Dynamics;
using Jitter2.LinearMath;

namespace Kr.Engine;

// The arithmetic of a joint, which takes much of the time of a physics step. Its rows lie side by side and are reckoned with together.
internal sealed partial class JointRows
{
    private const int Side = 6;                       // at most so many rows are locked, and so many bounded
    private const int Wide = 8;                       // numbers of a column, so that it can be read in two halves
    private const double NegligibleSpeed = 1e-5;      // m/s or rad/s by which the bodies of a joint without any freedom may differ

    /// <summary>The Jacobian of all rows, in the order in which they are solved.</summary>
    [StructLayout(LayoutKind.Sequential)]
    private struct Lanes
    {
        public Vector256<float> DirX, DirY, DirZ, ArmAX, ArmAY, ArmAZ, ArmBX, ArmBY, ArmBZ;
    }

    // All ones in every place of a column but one, and minus one in that place. Changing a single number in memory would be slower.
    private static readonly double[] allBut = Columns(BitConverter.Int64BitsToDouble(-1), 0), minusOne = Columns(0, -1);

    private Lanes lanes;
    private readonly double[] inverse = new double[Side * Wide];     // of the locked rows, by column
    private readonly double[] coupling = new double[Side * Wide];    // of each bounded row with the locked ones
    private readonly double[] schur = new double[Side * Side], bias = new double[Wide];

    private static double[] Columns(double elsewhere, double inPlace)
    {
        var columns = new double[Side * Wide];
        Array.Fill(columns, elsewhere);
        for (int i = 0; i < Side; i++) columns[i * Wide + i] = inPlace;
        return columns;
    }

    private static ref Vector256<double> Low(double[] columns, int column) =>
        ref Unsafe.As<double, Vector256<double>>(ref columns[column * Wide]);

    private static ref Vector128<double> High(double[] columns, int column) =>
        ref Unsafe.As<double, Vector128<double>>(ref columns[column * Wide + 4]);

    /// <summary>Inverts the locked rows and expresses the bounded ones as seen through them.</summary>
    [SkipLocalsInit]
    private void Factorise()
    {
        Span<float> masses = stackalloc float[Rows * Rows];
        for (int i = 0; i < count; i++) Masses(in rows[order[i]]).CopyTo(masses[(i * Rows)..]);
        Invert(masses);

        int free = count - locked;
        Span<double> column = stackalloc double[Side];
        for (int e = 0; e < free; e++)
        {
            for (int i = 0; i < locked; i++) column[i] = masses[(locked + e) * Rows + i];
            Multiply(column, out Low(coupling, e), out High(coupling, e));
            for (int f = 0; f < free; f++)
            {
                ReadOnlySpan<float> other = masses.Slice((locked + f) * Rows, Rows);
                double m = other[locked + e];
                for (int i = 0; i < locked; i++) m -= coupling[e * Wide + i] * other[i];
                schur[e * Side + f] = m + (e == f ? rows[order[locked + e]].Gamma + 1e-9 * m : 0);
            }
        }
    }

    private void FillLanes()
    {
        Span<float> numbers = MemoryMarshal.Cast<Lanes, float>(new Span<Lanes>(ref lanes));
        for (int i = 0; i < count; i++)
        {
            ref Row row = ref rows[order[i]];
            bias[i] = row.Bias;
            numbers[i] = row.Dir.X;
            numbers[i + Rows] = row.Dir.Y;
            numbers[i + 2 * Rows] = row.Dir.Z;
            numbers[i + 3 * Rows] = row.ArmA.X;
            numbers[i + 4 * Rows] = row.ArmA.Y;
            numbers[i + 5 * Rows] = row.ArmA.Z;
            numbers[i + 6 * Rows] = row.ArmB.X;
            numbers[i + 7 * Rows] = row.ArmB.Y;
            numbers[i + 8 * Rows] = row.ArmB.Z;
        }
    }

    /// <summary>How an impulse along one row changes the speed along each.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private Vector256<float> Masses(in Row row) =>
        (lanes.DirX * row.Dir.X + lanes.DirY * row.Dir.Y + lanes.DirZ * row.Dir.Z) * (massA + massB)
        + (lanes.ArmAX * row.AngularA.X + lanes.ArmAY * row.AngularA.Y + lanes.ArmAZ * row.AngularA.Z)
        + (lanes.ArmBX * row.AngularB.X + lanes.ArmBY * row.AngularB.Y + lanes.ArmBZ * row.AngularB.Z);

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private Vector256<float> Speeds(ref RigidBodyData a, ref RigidBodyData b)
    {
        JVector velocity = b.Velocity - a.Velocity;
        return lanes.DirX * velocity.X + lanes.DirY * velocity.Y + lanes.DirZ * velocity.Z
            + (lanes.ArmBX * b.AngularVelocity.X + lanes.ArmBY * b.AngularVelocity.Y + lanes.ArmBZ * b.AngularVelocity.Z)
            - (lanes.ArmAX * a.AngularVelocity.X + lanes.ArmAY * a.AngularVelocity.Y + lanes.ArmAZ * a.AngularVelocity.Z);
    }

    /// <summary>
    /// Inverse of a small symmetric positive matrix in its own place (Gauss-Jordan, no pivoting). Column by column, as all rows of one are
    /// handled together.
    /// </summary>
    private void Invert(ReadOnlySpan<float> masses)
    {
        for (int j = 0; j < locked; j++)
        {
            Vector256<float> column = Vector256.Create(masses.Slice(j * Rows, Rows));
            Low(inverse, j) = Vector256.WidenLower(column);
            High(inverse, j) = Vector256.WidenUpper(column).GetLower();
            for (int i = 0; i < j; i++) inverse[j * Wide + i] = inverse[i * Wide + j];
            inverse[j * Wide + j] *= 1 + 1e-6;
        }
        for (int p = 0; p < locked; p++)
        {
            double scale = 1 / inverse[p * Wide + p];
            Vector256<double> othersLow = Low(allBut, p), low = (Low(inverse, p) & othersLow) + Low(minusOne, p);
            Vector128<double> othersHigh = High(allBut, p), high = (High(inverse, p) & othersHigh) + High(minusOne, p);
            for (int j = 0; j < locked; j++)
            {
                if (j == p) continue;
                double pivot = inverse[j * Wide + p] * scale;
                Low(inverse, j) = (Low(inverse, j) & othersLow) - low * pivot;
                High(inverse, j) = (High(inverse, j) & othersHigh) - high * pivot;
            }
            Low(inverse, p) = Vector256<double>.Zero - low * scale;
            High(inverse, p) = Vector128<double>.Zero - high * scale;
        }
    }

    /// <summary>The inverse of the locked rows times a column.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private void Multiply(ReadOnlySpan<double> column, out Vector256<double> low, out Vector128<double> high)
    {
        Vector256<double> sumLow = Vector256<double>.Zero;
        Vector128<double> sumHigh = Vector128<double>.Zero;
        for (int j = 0; j < locked; j++)
        {
            sumLow += Low(inverse, j) * column[j];
            sumHigh += High(inverse, j) * column[j];
        }
        low = sumLow;
        high = sumHigh;
    }

    /// <summary>Begins with the impulses of the last substep.</summary>
    [SkipLocalsInit]
    private void WarmStart(ref RigidBodyData a, ref RigidBodyData b)
    {
        Span<double> last = stackalloc double[Rows];
        for (int i = 0; i < count; i++)
        {
            last[i] = rows[order[i]].Impulse;
            rows[order[i]].Impulse = 0;
        }
        Apply(last[..count], ref a, ref b);
    }

    [SkipLocalsInit]
    public override void Iterate(ref RigidBodyData a, ref RigidBodyData b)
    {
        Span<double> wanted = stackalloc double[Wide], delta = stackalloc double[Wide], bounded = stackalloc double[Side];
        Vector256<float> speeds = Speeds(ref a, ref b);
        Vector256<double> first = Vector256.WidenLower(speeds) + Low(bias, 0);
        Vector256<double> last = Vector256.WidenUpper(speeds) + Vector256.LoadUnsafe(ref bias[4]);
        if (locked == Side && IsNothing(first) && IsNothing(last.WithUpper(Vector128<double>.Zero))) return;
        (-first).CopyTo(wanted);
        (-last).CopyTo(wanted[4..]);
        Multiply(wanted, out Vector256<double> low, out Vector128<double> high);
        bounded = bounded[..(count - locked)];
        if (bounded.Length > 0) SolveBounded(wanted, bounded);
        for (int e = 0; e < bounded.Length; e++)
        {
            low -= Low(coupling, e) * bounded[e];
            high -= High(coupling, e) * bounded[e];
        }
        low.CopyTo(delta);
        high.CopyTo(delta[4..]);
        bounded.CopyTo(delta[locked..]);
        Apply(delta[..count], ref a, ref b);
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static bool IsNothing(Vector256<double> speeds) =>
        Vector256.LessThanAll(Vector256.Abs(speeds), Vector256.Create(NegligibleSpeed));

    private void SolveBounded(Span<double> wanted, Span<double> delta)
    {
        delta.Clear();
        for (int e = 0; e < delta.Length; e++)
        {
            ref Row row = ref rows[order[locked + e]];
            wanted[locked + e] -= row.Gamma * row.Impulse;
            for (int i = 0; i < locked; i++) wanted[locked + e] -= coupling[e * Wide + i] * wanted[i];
        }
        for (int sweep = 0; sweep < (delta.Length > 1 ? 4 : 1); sweep++)
            for (int e = 0; e < delta.Length; e++)
            {
                ref Row row = ref rows[order[locked + e]];
                double rest = wanted[locked + e];
                for (int f = 0; f < delta.Length; f++) rest -= schur[e * Side + f] * delta[f];
                double total = row.Impulse + delta[e] + rest / schur[e * Side + e];
                delta[e] = Math.Clamp(total, row.Low, row.High) - row.Impulse;
            }
    }

    /// <summary>Adds an impulse to each row.</summary>
    private void Apply(ReadOnlySpan<double> impulses, ref RigidBodyData a, ref RigidBodyData b)
    {
        Vector128<float> velocityA = Load(in a.Velocity), velocityB = Load(in b.Velocity);
        Vector128<float> angularVelocityA = Load(in a.AngularVelocity), angularVelocityB = Load(in b.AngularVelocity);
        for (int i = 0; i < impulses.Length; i++)
        {
            ref Row row = ref rows[order[i]];
            row.Impulse += impulses[i];
            float s = (float)impulses[i];
            Vector128<float> dir = LoadWhole(in row.Dir);
            velocityA -= dir * (s * massA);
            velocityB += dir * (s * massB);
            angularVelocityA -= LoadWhole(in row.AngularA) * s;
            angularVelocityB += LoadWhole(in row.AngularB) * s;
        }
        Store(velocityA, out a.Velocity);
        Store(velocityB, out b.Velocity);
        Store(angularVelocityA, out a.AngularVelocity);
        Store(angularVelocityB, out b.AngularVelocity);
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static Vector128<float> Load(in JVector v) => Vector128.Create(v.X, v.Y, v.Z, 0);

    /// <summary>Reads a vector of a row together with the number behind it, which is never used.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static Vector128<float> LoadWhole(in JVector v) => Vector128.LoadUnsafe(in v.X);

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static void Store(Vector128<float> from, out JVector to)
    {
        to.X = from[0];
        to.Y = from[1];
        to.Z = from[2];
    }
}
