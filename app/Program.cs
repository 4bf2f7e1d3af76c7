/*
 * Turns the arguments into help, a headless run or a windowed one, whose result is the exit code;
 * RobotException and WindowException give 2.
 */
using Brindlecove.App;
using Engine;

Application.Name = "Brindlecove";
try
{
    var options = Options.Read(args);
    if (options.WantsHelp)
    {
        Console.WriteLine(Options.Help + "\n" + Script.Help);
        return 0;
    }
    return options.IsHeadless ? Headless.Run(options) : Play.Run(options);
}
catch (Exception error) when (error is RobotException or WindowException)
{
    Console.Error.WriteLine(error.Message);
    return 2;
}
