namespace Engine;

/// <summary>A volume, and its way to another one. The device takes it over about 40 times a second: less than a tenth of a second is a sudden end.</summary>
struct Glide(float level)
{
    float speed;

    public float Level { get; private set; } = level;
    public float Goal { get; private set; } = level;

    public readonly bool IsMoving => Level != Goal;

    public void To(float goal, float seconds)
    {
        Goal = goal;
        speed = seconds > 0 ? Math.Abs(goal - Level) / seconds : float.MaxValue;
    }

    public void Step(float seconds) =>
        Level = Goal > Level ? Math.Min(Goal, Level + speed * seconds) : Math.Max(Goal, Level - speed * seconds);
}
