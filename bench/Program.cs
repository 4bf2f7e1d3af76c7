Console.WriteLine("Brindlecove bench");
