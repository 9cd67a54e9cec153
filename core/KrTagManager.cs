using System.Collections;

namespace Kr;

/// <summary>Names the tags that code asks for.</summary>
public sealed class KrTagManager : KrManager<KrTagManager>
{
    public static KrTag Untagged => KrTag.Untagged;

    public static KrTag MainCamera => KrTag.MainCamera;

    public static KrTag EditorOnly => KrTag.EditorOnly;

    public override IEnumerator Init()
    {
        yield return null;
    }
}
