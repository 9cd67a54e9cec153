using System.Collections;
using System.Globalization;

namespace Kr.UI;

/// <summary>The whole numbers between two limits as texts, made only when they are read.</summary>
internal sealed class Numbers(int min, int max) : IReadOnlyList<string>
{
    public int Count => max - min + 1;

    public string this[int index] => (min + index).ToString(CultureInfo.InvariantCulture);

    public IEnumerator<string> GetEnumerator()
    {
        for (int i = 0; i < Count; i++) yield return this[i];
    }

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
