/*
 * Groups rows of numbers by k-means and prints rows and groups to the console. Cluster works on a
 * normalized copy, gives each row a first group, then alternates between UpdateMeans and
 * UpdateClustering until one of them returns false or the rounds run out. Both steps change the
 * arrays that Cluster hands them, so the means and the groups carry the state from round to round.
 * Groups are numbered from 0, and entry i of the clustering belongs to row i of the data.
 */
using System.Globalization;
using System.Text;

namespace Kr;

/// <summary>Sorts points into groups of near ones.</summary>
[Unused]
public static class KMeansDemo
{
    /// <summary>
    /// Limits the rounds by the number of rows: 20 rows get at most 200 rounds.
    /// </summary>
    private const int RoundsPerRow = 10;

    private const string Line = "===================";

    /// <summary>The group of each point.</summary>
    public static int[] ClusterVector2(IReadOnlyList<Vector2> vectors, int numClusters) => Cluster(CreateRawData(vectors), numClusters);

    public static double[][] CreateRawData(IReadOnlyList<Vector2> vectors) =>
        [.. vectors.Select(static point => new double[] { point.X, point.Y })];

    /// <summary>The group of each row.</summary>
    public static int[] Cluster(double[][] rawData, int numClusters)
    {
        double[][] data = Normalized(rawData);
        // The fixed seed makes the same input give the same groups on each run.
        int[] clustering = InitClustering(data.Length, numClusters, randomSeed: 0);
        double[][] means = Allocate(numClusters, data.Length > 0 ? data[0].Length : 0);
        // The means start as zeros, so they must be computed before rows are compared with them.
        // Without rows the loop doesn't run and the result is empty.
        for (int round = 0; round < data.Length * RoundsPerRow; round++)
            if (!UpdateMeans(data, clustering, means) || !UpdateClustering(data, clustering, means)) break;
        return clustering;
    }

    /// <summary>A copy whose columns weigh alike.</summary>
    public static double[][] Normalized(double[][] rawData)
    {
        // Rows are cloned because the columns are overwritten in place below; the caller's data
        // stays as it was.
        double[][] result = [.. rawData.Select(static row => (double[])row.Clone())];
        if (result.Length == 0) return result;
        for (int column = 0; column < result[0].Length; column++)
        {
            double mean = result.Average(row => row[column]);
            double variance = result.Average(row => (row[column] - mean) * (row[column] - mean));
            // Dividing by 0 would give NaN; with 1 the column becomes all zeros and adds nothing
            // to a distance.
            if (variance == 0) variance = 1; // a column in which all are alike tells nothing
            // The column 2, 4, 6 has mean 4 and variance 8/3, and becomes -0.75, 0, 0.75.
            foreach (double[] row in result) row[column] = (row[column] - mean) / variance;
        }
        return result;
    }

    /// <summary>Each group begins with a row of its own; the others are spread by chance.</summary>
    public static int[] InitClustering(int numTuples, int numClusters, int randomSeed)
    {
        var random = new Random(randomSeed);
        int[] clustering = new int[numTuples];
        // With 5 rows and 3 groups, rows 0 to 2 get groups 0, 1, 2 and the other two a random one.
        // With fewer rows than groups some stay empty, and Cluster returns this first grouping
        // unchanged.
        for (int i = 0; i < numTuples; i++) clustering[i] = i < numClusters ? i : random.Next(numClusters);
        return clustering;
    }

    public static double[][] Allocate(int numClusters, int numColumns) =>
        [.. Enumerable.Range(0, numClusters).Select(_ => new double[numColumns])];

    /// <summary>False, and nothing changes, when a group has no row.</summary>
    public static bool UpdateMeans(double[][] data, int[] clustering, double[][] means)
    {
        int[] counts = Count(clustering, means.Length);
        // Checked before the means are cleared, so a refusal leaves them intact and the division
        // below never meets a count of 0.
        if (counts.Contains(0)) return false;
        foreach (double[] mean in means) Array.Clear(mean);
        // Each row adds its share to the mean: the values 2 and 6 in a group of two add 1 and 3,
        // giving 4.
        for (int i = 0; i < data.Length; i++)
            for (int column = 0; column < data[i].Length; column++)
                means[clustering[i]][column] += data[i][column] / counts[clustering[i]];
        return true;
    }

    /// <summary>False, and nothing changes, when each row is in its group already or a group would have none.</summary>
    public static bool UpdateClustering(double[][] data, int[] clustering, double[][] means)
    {
        // All rows are compared with the same means before any group changes; the result goes to a
        // new array, so it can still be rejected.
        int[] wanted = [.. data.Select(row => MinIndex([.. means.Select(mean => Distance(row, mean))]))];
        if (wanted.AsSpan().SequenceEqual(clustering) || Count(wanted, means.Length).Contains(0)) return false;
        // Copied into the caller's array, because Cluster passes that one to the next round and
        // returns it.
        wanted.CopyTo(clustering, 0);
        return true;
    }

    /// <summary>
    /// Zip stops at the shorter array, so both need the same number of columns for a full distance.
    /// </summary>
    public static double Distance(double[] tuple, double[] mean) => Math.Sqrt(tuple.Zip(mean, static (a, b) => (a - b) * (a - b)).Sum());

    /// <summary>The first of equal ones.</summary>
    public static int MinIndex(double[] distances) => Array.IndexOf(distances, distances.Min());

    private static int[] Count(int[] clustering, int numClusters)
    {
        int[] counts = new int[numClusters];
        foreach (int cluster in clustering) counts[cluster]++;
        return counts;
    }

    // Prints data to the terminal.

    public static void ShowData(double[][] data, int decimals, bool indices, bool newLine)
    {
        // The -1 tells Describe to leave out the row number.
        for (int i = 0; i < data.Length; i++) Console.WriteLine(Describe(data[i], decimals, indices ? i : -1));
        if (newLine) Console.WriteLine();
    }

    public static void ShowVector(int[] vector, bool newLine)
    {
        foreach (int value in vector) Console.Write($"{value} ");
        if (newLine) Console.WriteLine("\n");
    }

    public static void ShowClustered(double[][] data, int[] clustering, int numClusters, int decimals)
    {
        for (int cluster = 0; cluster < numClusters; cluster++)
        {
            Console.WriteLine(Line);
            // A row whose group lies outside 0 to numClusters - 1 is not printed.
            for (int i = 0; i < data.Length; i++)
                if (clustering[i] == cluster) Console.WriteLine(Describe(data[i], decimals, i));
        }
        Console.WriteLine(Line);
    }

    private static string Describe(double[] row, int decimals, int index)
    {
        var text = new StringBuilder();
        if (index >= 0) text.Append(CultureInfo.InvariantCulture, $"{index,3} ");
        // A space takes the place of the minus sign so that columns line up: 1.5 and -2 with one
        // decimal give " 1.5 -2.0 ".
        foreach (double value in row)
            text.Append(value >= 0 ? " " : "").Append(value.ToString($"F{decimals}", CultureInfo.InvariantCulture)).Append(' ');
        return text.ToString();
    }
}
