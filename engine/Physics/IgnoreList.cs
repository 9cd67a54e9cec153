namespace Kr.Engine;

/// <summary>Whom a body or a collider passes through. Mostly empty, and short if not.</summary>
internal struct IgnoreList
{
    private List<Component>? others;

    public void Set(Component other, bool ignore)
    {
        if (!ignore) others?.Remove(other);
        else if (!Contains(other)) (others ??= []).Add(other);
    }

    public readonly bool Contains(Component other)
    {
        if (others is null) return false;
        foreach (Component c in others) if (ReferenceEquals(c, other)) return true;
        return false;
    }
}
