using Kr.Localization;
using Kr.UI;

namespace Kr.Content.World.TestTrack;

/// <summary>Signs that can be read from the road, in the player's language.</summary>
internal static class Signs
{
    private static readonly Color white = Color.Hex(0xF2EFE8), dark = Color.Hex(0x22262B);

    /// <summary>The front of the board between a sign's posts.</summary>
    private static readonly Vector3 board = new(0, 2.04f, 0.012f);
    private static readonly Vector2 boardSize = new(2.5f, 0.62f);

    /// <summary>Signs on posts, all lettered in one size. Each faces the way that its yaw points to.</summary>
    public static void PutUp(SceneObject root, params (KrText Text, Vector3 At, float Yaw)[] signs)
    {
        var texts = new List<KrUIWorldText>();
        foreach (var (text, at, yaw) in signs)
        {
            SceneObject? posts = Solids.Put(root, "SignPosts", at, yaw);
            if (!posts) continue;
            KrUIWorldText sign = KrUIWorldText.PutUp(posts, "Sign", board, 0, boardSize, white, dark);
            sign.SetLocaKey(text);
            texts.Add(sign);
        }
        root.Add<KrUIWorldTextGroup>(group =>
        {
            group.texts = [.. texts];
            group.minSize = 10;
        });
    }

    /// <summary>The company's name, in its colour, on a board of its own, which faces the way that its yaw points to.</summary>
    public static void NameCompany(SceneObject root, Vector3 at, float yaw)
    {
        SceneObject? posts = Solids.Put(root, "SignPosts", at, yaw);
        if (posts) NameCompany(posts, board, 0, boardSize);
    }

    /// <summary>The name of the player's company, on a wall.</summary>
    public static void NameCompany(SceneObject root, Vector3 at, float yaw, Vector2 size)
    {
        KrUIWorldText name = KrUIWorldText.PutUp(root, "Company", at, yaw, size, white, dark);
        root.Add<KrUIWorldPlayerDataNames>(writer =>
        {
            writer.sdfText = name;
            writer.targetName = KrUIWorldPlayerDataNames.TargetName.CompanyName;
            writer.usePlayerColor = true;
            writer.toCaps = true;
        });
    }
}
