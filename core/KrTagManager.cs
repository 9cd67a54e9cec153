/*
 * Offers tag constants as static properties and has nothing to prepare, so its Init only yields
 * once to satisfy the manager set-up.
 */
using System.Collections;

namespace Kr;

/// <summary>Names the tags that code asks for.</summary>
public sealed class KrTagManager : KrManager<KrTagManager>
{
    [Unused] public static KrTag Untagged => KrTag.Untagged;

    [Unused] public static KrTag MainCamera => KrTag.MainCamera;

    [Unused] public static KrTag EditorOnly => KrTag.EditorOnly;

    public override IEnumerator Init()
    {
        yield return null;
    }
}
