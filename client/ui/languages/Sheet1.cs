namespace Brindlecove;

/// <summary>The words of <see cref="TQLocalization"/>: a row for each, a column for each language.</summary>
public static class Sheet1
{
    public enum RowId
    {
        ID_BACK, ID_QUEST_TAB_HEADER, ID_ACHIEVEMENT_TAB_HEADER, ID_QUEST_DETAILS_REWARDS, ID_ACHIEVEMENT_DETAILS_REWARD,
        ID_ACHIEVEMENT_RANK, ID_ACHIEVEMENT_COLLECT, ID_QUEST_JOB_TASK, ID_QUEST_JOB_INSTRUCTIONS, ID_QUEST_JOB_PROGRESS, ID_QUEST_JOB_VISIT,
    }

    static readonly (string EN, string FR, string JA)[] rows =
    [
        ("Back", "Arrière", "バック"),
        ("QUEST", "QUEST", "クエスト"),
        ("ACHIEVEMENTS", "RÉALISATIONS", "アチーブメント"),
        ("REWARDS", "RÉCOMPENSES", "リワード"),
        ("REWARD", "RÉCOMPENSE", "REWARD"),
        ("RANK", "RANG", "RANK"),
        ("COLLECT", "COLLECT", "COLLECT"),
        ("TASK", "GROUPE", "タスク"),
        ("INSTRUCTIONS", "INSTRUCTIONS", "インストラクション"),
        ("PROGRESS", "PROGRESS", "PROGRESS"),
        ("VISIT", "VISITE", "VISIT"),
    ];

    /// <summary>The word in the column of this name; empty when there is no such column.</summary>
    public static string GetString(RowId row, string column) => column.ToUpperInvariant() switch
    {
        "EN" => rows[(int)row].EN,
        "FR" => rows[(int)row].FR,
        "JA" => rows[(int)row].JA,
        _ => "",
    };
}
