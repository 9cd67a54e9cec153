/*
 * Writes rows of numbers and lists of group numbers to the console. ShowData and ShowClustered
 * leave the layout of a row to Describe, while ShowVector writes its numbers on one line.
 */
using System.Globalization;
using System.Text;

namespace Kr;

// Prints data to the terminal.
public static partial class KMeansDemo
{
    private const string Line = "===================";

    public static void ShowData(double[][] data, int decimals, bool indices, bool newLine)
    {
        for (int i = 0; i < data.Length; i++) Console.WriteLine(Describe(data[i], decimals, indices ? i : -1));
        if (newLine) Console.WriteLine();
    }

    public static void ShowVector(int[] vector, bool newLine)
    {
        foreach (int value in vector) Console.Write($"{value} ");
        // Ends the open line and adds an empty one; without newLine, later output continues on the
        // same line.
        if (newLine) Console.WriteLine("\n");
    }

    public static void ShowClustered(double[][] data, int[] clustering, int numClusters, int decimals)
    {
        for (int cluster = 0; cluster < numClusters; cluster++)
        {
            Console.WriteLine(Line);
            // Goes through the whole data once per group, so rows keep their original numbers and
            // order.
            for (int i = 0; i < data.Length; i++)
                if (clustering[i] == cluster) Console.WriteLine(Describe(data[i], decimals, i));
        }
        Console.WriteLine(Line);
    }

    /// <summary>
    /// A negative index leaves the row number out.
    /// </summary>
    private static string Describe(double[] row, int decimals, int index)
    {
        var text = new StringBuilder();
        if (index >= 0) text.Append(CultureInfo.InvariantCulture, $"{index,3} ");
        foreach (double value in row)
            text.Append(value >= 0 ? " " : "").Append(value.ToString($"F{decimals}", CultureInfo.InvariantCulture)).Append(' ');
        return text.ToString();
    }
}
